import type { ReactNode } from 'react';

interface LabelValueRowProps {
  label: ReactNode;
  /** Where there is none yet, "--" stands. */
  value: ReactNode;
  /** The sum that counts. */
  emphasised?: boolean;
  /** After the value: a copy button. */
  trailing?: ReactNode;
}

/** One line when both fit; otherwise the value moves below the label, and wraps there. */
export function LabelValueRow({ label, value, emphasised = false, trailing }: LabelValueRowProps) {
  return (
    <dl className="flex flex-wrap items-center justify-between gap-x-3 gap-y-1 py-1">
      <dt className="text-12 text-secondary">{label}</dt>
      <dd
        className={`ms-auto flex max-w-full items-center gap-2 text-end tabular-nums ${emphasised ? 'font-bold text-16' : 'font-medium text-14'}`}
      >
        <span className="wrap-anywhere min-w-0">
          <bdi>{value || value === 0 ? value : '--'}</bdi>
        </span>
        {trailing}
      </dd>
    </dl>
  );
}

import type { ReactNode } from 'react';
import { useShrinkToFit } from './useShrinkToFit';

const SIZES = {
  small: { label: 'text-11', figure: 'text-11' },
  medium: { label: 'text-12', figure: 'font-medium text-14' },
  /** For the most important number, such as a total. */
  large: { label: 'text-12', figure: 'font-bold text-16' },
  inGrid: { label: 'text-11', figure: 'font-medium text-12' },
};

export interface LabelledValueProps {
  label: ReactNode;
  /** An empty value is displayed as "--". */
  value: ReactNode;
  size?: keyof typeof SIZES;
  /**
   * Whether the value may continue on a second line. For an address, for example, not for numbers.
   */
  wraps?: boolean;
  /** Shown after the value, such as a copy button. */
  trailing?: ReactNode;
  /** Shown below the value in a smaller font, such as its worth in another currency. */
  note?: ReactNode;
  /** For the colour of the value. */
  valueClassName?: string | undefined;
}

/**
 * Label with a number. If they don't fit on one line, the number moves below the label. If it is
 * still too long, it shrinks; it is never cut off.
 */
export function LabelledValue({
  label,
  value,
  size = 'medium',
  wraps = false,
  trailing,
  note,
  valueClassName = '',
}: LabelledValueProps) {
  const { line, figure } = useShrinkToFit(!wraps);
  const classNames = SIZES[size];
  return (
    <dl ref={line} className="label-figure">
      <dt className={`text-secondary ${classNames.label}`}>{label}</dt>
      <dd className={`tabular-nums ${classNames.figure} ${valueClassName}`}>
        <span className="flex max-w-full items-center gap-2">
          <span ref={figure} className={`min-w-0 ${wraps ? 'wrap-anywhere' : 'whitespace-nowrap'}`}>
            <bdi>{value || value === 0 ? value : '--'}</bdi>
          </span>
          {trailing}
        </span>
        {note && (
          <span className="font-normal text-11 text-secondary">
            <bdi>{note}</bdi>
          </span>
        )}
      </dd>
    </dl>
  );
}

import type { ReactNode } from 'react';

const ALIGNMENTS = { start: 'text-start', center: 'text-center', end: 'text-end' };

interface LabelValueCellProps {
  label: ReactNode;
  value: ReactNode;
  align?: keyof typeof ALIGNMENTS;
  /** For the value's colour. */
  valueClassName?: string;
}

/** The label over its value, as in the cards of positions and orders. */
export function LabelValueCell({
  label,
  value,
  align = 'start',
  valueClassName = '',
}: LabelValueCellProps) {
  return (
    <dl className={`min-w-0 ${ALIGNMENTS[align]}`}>
      <dt className="text-11 text-secondary">{label}</dt>
      <dd className={`wrap-anywhere mt-1 font-medium text-12 tabular-nums ${valueClassName}`}>
        <bdi>{value || value === 0 ? value : '--'}</bdi>
      </dd>
    </dl>
  );
}

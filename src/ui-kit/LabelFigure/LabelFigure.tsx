import type { ReactNode } from 'react';
import { useWholeFigure } from './useWholeFigure';

const SIZES = {
  small: { label: 'text-11', figure: 'text-11' },
  medium: { label: 'text-12', figure: 'font-medium text-14' },
  /** The sum that counts. */
  large: { label: 'text-12', figure: 'font-bold text-16' },
  inGrid: { label: 'text-11', figure: 'font-medium text-12' },
};

export interface LabelFigureProps {
  label: ReactNode;
  /** Where there is none yet, "--" stands. */
  value: ReactNode;
  size?: keyof typeof SIZES;
  /** For what isn't a number, such as an address: it may break anywhere. */
  wraps?: boolean;
  /** After the value: a copy button. */
  trailing?: ReactNode;
  /** Below the value, smaller: what it is worth. */
  note?: ReactNode;
  /** For the value's colour. */
  valueClassName?: string | undefined;
}

/**
 * What a number means, and the number. It is never broken or cut: where both don't fit into one
 * line it moves to one of its own, and there it rather shrinks.
 */
export function LabelFigure({
  label,
  value,
  size = 'medium',
  wraps = false,
  trailing,
  note,
  valueClassName = '',
}: LabelFigureProps) {
  const { line, figure } = useWholeFigure(!wraps);
  const look = SIZES[size];
  return (
    <dl ref={line} className="label-figure">
      <dt className={`text-secondary ${look.label}`}>{label}</dt>
      <dd className={`tabular-nums ${look.figure} ${valueClassName}`}>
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

import type { ChartLine } from './ChartLines';
import type { ChartSpace } from './chartSpace';

interface ChartDotProps {
  line: ChartLine;
  day: number;
  space: ChartSpace;
}

/** Marks what a line is worth on one day. */
export function ChartDot({ line: { values, colour }, day, space }: ChartDotProps) {
  const value = values[day];
  if (value === undefined) return null;
  return (
    <span
      style={{
        left: `${space.across(day) * 100}%`,
        top: `${space.down(value) * 100}%`,
        background: colour ?? (value < 0 ? 'var(--color-fall)' : 'var(--color-rise)'),
      }}
      className="-translate-1/2 absolute size-2 rounded-full ring-(--background-color-surface) ring-2"
    />
  );
}

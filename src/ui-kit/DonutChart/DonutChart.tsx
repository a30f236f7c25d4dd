import type { PointerEvent, ReactNode } from 'react';
import { donutShares } from './donutShares';

const GAP = 2;
/** Additional thickness of the selected segment. */
const GROWTH = 10;

interface DonutSegment {
  readonly name: string;
  readonly value: number;
  readonly colour: string;
}

interface DonutChartProps {
  /** Name for screen readers. The numbers are in the legend beside the ring. */
  label: string;
  segments: readonly DonutSegment[];
  size?: number;
  thickness?: number;
  /**
   * Whether to show an empty ring. While amounts are hidden, the segments would reveal their
   * proportions.
   */
  hidden?: boolean;
  selected?: string;
  /**
   * Called when a segment is tapped. The legend must offer the same for keyboards and screen
   * readers.
   */
  onSelect?: (name: string) => void;
  /** Shown in the middle of the ring. */
  children?: ReactNode;
}

/** Ring that shows how a total is divided, starting at twelve o'clock. */
export function DonutChart({
  label,
  segments,
  size = 96,
  thickness = 12,
  hidden = false,
  selected,
  onSelect,
  children,
}: DonutChartProps) {
  const visibleSegments = hidden ? [] : segments.filter(({ value }) => value > 0);
  const shares = donutShares(visibleSegments.map(({ value }) => value));
  const holeRadius = size / 2 - thickness - (onSelect ? GROWTH : 0);
  const starts = shares.map((_, index) => shares.slice(0, index).reduce((a, b) => a + b, 0));

  const select = ({ clientX, clientY, currentTarget }: PointerEvent) => {
    const box = currentTarget.getBoundingClientRect();
    const [x, y] = [clientX - box.x - box.width / 2, clientY - box.y - box.height / 2];
    if (Math.hypot(x, y) < holeRadius) return;
    const tappedShare = (Math.atan2(x, -y) / (2 * Math.PI) + 1) % 1;
    const index = starts.findLastIndex((start) => start <= tappedShare);
    if (visibleSegments[index]) onSelect?.(visibleSegments[index].name);
  };
  const ring = (width: number) => ({
    cx: size / 2,
    cy: size / 2,
    r: holeRadius + width / 2,
    strokeWidth: width,
  });

  return (
    <div
      role="img"
      aria-label={label}
      style={{ width: size, height: size }}
      className="relative grid shrink-0 place-items-center"
      onPointerUp={select}
    >
      <svg
        aria-hidden="true"
        viewBox={`0 0 ${size} ${size}`}
        fill="none"
        className="-rotate-90 absolute inset-0"
      >
        {visibleSegments.length === 0 && (
          <circle {...ring(thickness)} className="stroke-(--background-color-fill-strong)" />
        )}
        {visibleSegments.map(({ name, colour }, index) => {
          const circle = ring(name === selected ? thickness + GROWTH : thickness);
          const circumference = 2 * Math.PI * circle.r;
          const gap = visibleSegments.length > 1 ? GAP : 0;
          // A negative dash length is invalid, and the browser would paint the whole ring.
          const length = Math.max((shares[index] ?? 0) * circumference - gap, 1);
          return (
            <circle
              key={name}
              {...circle}
              stroke={colour}
              strokeDasharray={`${length} ${circumference - length}`}
              strokeDashoffset={-(starts[index] ?? 0) * circumference - gap / 2}
              className="transition-all duration-180 ease-out"
            />
          );
        })}
      </svg>
      {children}
    </div>
  );
}

import type { ReactNode } from 'react';

interface ScoreRingProps {
  /** Name of the score, for screen readers. */
  label: string;
  /** From 0 to 100. */
  score: number;
  size?: number;
  strokeWidth?: number;
  /** Sets the colour of the ring, such as `text-danger`. */
  className?: string;
  /** Displayed in the middle, usually the number. */
  children?: ReactNode;
}

/** Score as a ring, which is closed at 100. */
export function ScoreRing({
  label,
  score,
  size = 64,
  strokeWidth = 6,
  className = 'text-accent',
  children,
}: ScoreRingProps) {
  const reached = Math.min(Math.max(score, 0), 100);
  const circle = {
    cx: size / 2,
    cy: size / 2,
    r: (size - strokeWidth) / 2,
    strokeWidth,
    pathLength: 100,
  };
  return (
    <span
      role="img"
      aria-label={`${label}: ${reached}`}
      style={{ width: size, height: size }}
      className="relative inline-grid shrink-0 place-items-center"
    >
      <svg
        aria-hidden="true"
        viewBox={`0 0 ${size} ${size}`}
        fill="none"
        className={`-rotate-90 absolute inset-0 ${className}`}
      >
        <circle {...circle} className="stroke-(--background-color-fill)" />
        {reached > 0 && (
          <circle
            {...circle}
            stroke="currentColor"
            strokeLinecap="round"
            strokeDasharray={`${reached} 100`}
            className="transition-[stroke-dasharray] duration-250"
          />
        )}
      </svg>
      {children}
    </span>
  );
}

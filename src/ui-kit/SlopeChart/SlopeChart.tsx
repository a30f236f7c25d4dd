/** Height of the last step, as a fraction of the chart's height. */
const LAST_STEP_HEIGHT = 0.88;

interface SlopeChartProps {
  /** Number of steps. */
  count: number;
  /** Index of the selected step, from 0. */
  selected: number;
  /** Sets the size and the colour. Replaces the default. */
  className?: string;
}

/**
 * Slope that rises with every step, with a dot at the selected one. The page that uses it displays
 * the steps below, for the user to select one.
 */
export function SlopeChart({ count, selected, className = 'h-48 text-accent' }: SlopeChartProps) {
  if (count <= 0) return null;
  const fraction = (Math.min(Math.max(selected, 0), count - 1) + 1) / count;
  const left = `${fraction * 100}%`;
  const top = `${(1 - LAST_STEP_HEIGHT * fraction) * 100}%`;
  const animated = 'absolute transition-all duration-800 ease-in-out';
  return (
    <div
      aria-hidden="true"
      dir="ltr"
      className={`relative in-[[dir=rtl]]:-scale-x-100 ${className}`}
    >
      <svg
        aria-hidden="true"
        viewBox="0 0 100 100"
        preserveAspectRatio="none"
        className="absolute inset-0 size-full overflow-visible"
      >
        <path
          d="M0 100 100 12V100Z"
          fill="none"
          stroke="currentColor"
          strokeLinejoin="round"
          opacity={0.6}
          vectorEffect="non-scaling-stroke"
        />
      </svg>
      <span
        style={{ clipPath: `polygon(0 100%, ${left} ${top}, ${left} 100%)` }}
        className={`inset-0 bg-linear-to-b from-current/50 to-current/5 ${animated}`}
      />
      <span
        style={{ left, top }}
        className={`-translate-x-1/2 bottom-0 border-current border-s-[1.5px] border-dashed ${animated}`}
      />
      <span
        style={{ left, top }}
        className={`-translate-1/2 size-2.5 rounded-full bg-current ring-[1.5px] ring-white ${animated}`}
      />
    </div>
  );
}

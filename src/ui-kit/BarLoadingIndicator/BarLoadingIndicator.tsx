const BAR_POSITIONS = [8, 31.5, 55, 78.5];
const BAR_DELAY_MS = 130;

interface BarLoadingIndicatorProps {
  size?: number;
  className?: string;
}

/** The app's loading indicator, for a page or a panel. Buttons use `Spinner` instead. */
export function BarLoadingIndicator({ size = 28, className = '' }: BarLoadingIndicatorProps) {
  return (
    <svg
      aria-hidden="true"
      viewBox="0 0 100 100"
      width={size}
      height={size}
      fill="currentColor"
      className={`shrink-0 ${className}`}
    >
      {BAR_POSITIONS.map((x, index) => (
        <rect
          key={x}
          x={x}
          y={15}
          width={13}
          height={70}
          rx={3.5}
          className="loading-bar"
          style={{ animationDelay: `${-index * BAR_DELAY_MS}ms` }}
        />
      ))}
    </svg>
  );
}

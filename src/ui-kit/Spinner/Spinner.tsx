interface SpinnerProps {
  size?: number;
  className?: string;
}

/**
 * Loading indicator in the colour of the surrounding text. Hidden from screen readers, so the
 * surrounding element must say what is loading.
 */
export function Spinner({ size = 20, className = '' }: SpinnerProps) {
  return (
    <svg
      aria-hidden="true"
      viewBox="0 0 20 20"
      width={size}
      height={size}
      fill="none"
      stroke="currentColor"
      strokeWidth={1.75}
      className={`shrink-0 animate-spin ${className}`}
    >
      <circle cx={10} cy={10} r={8.5} opacity={0.25} />
      <path d="M10 1.5a8.5 8.5 0 0 1 8.5 8.5" strokeLinecap="round" />
    </svg>
  );
}

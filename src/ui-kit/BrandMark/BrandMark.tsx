interface BrandMarkProps {
  size?: number;
  className?: string;
}

/** Logo of Tembix. Screen readers ignore it, because the name is displayed next to it. */
export function BrandMark({ size = 24, className = '' }: BrandMarkProps) {
  return (
    <svg
      aria-hidden="true"
      viewBox="0 0 48 48"
      width={size}
      height={size}
      className={`shrink-0 ${className}`}
    >
      <rect width={48} height={48} rx={11} fill="#28d2e5" />
      <path d="M8.5 12h31l-5.5 8.5h-5.5V38l-9-6V20.5h-11z" fill="#07272c" />
    </svg>
  );
}

interface RatioBarProps {
  /** What is compared. */
  label: string;
  rising: number;
  falling: number;
  /** Its size. */
  className?: string;
}

/** How many rise and how many fall, with a slanted cut between them. */
export function RatioBar({ label, rising, falling, className = 'h-1.5 w-full' }: RatioBarProps) {
  const total = rising + falling;
  const cut = total > 0 ? (rising / total) * 100 : 50;
  const at = (pixels: number) => `calc(${cut}% + ${pixels}px)`;
  const isWhole = cut === 0 || cut === 100;
  const [start, end] = isWhole ? [0, 0] : [1.5, 2];
  return (
    <span
      role="img"
      aria-label={`${label}: ${rising} / ${falling}`}
      className={`relative block overflow-clip rounded-full rtl:-scale-x-100 ${className}`}
    >
      <span
        style={{ clipPath: `polygon(0 0, ${at(start)} 0, ${at(-start)} 100%, 0 100%)` }}
        className="absolute inset-0 bg-rise transition-[clip-path] duration-250"
      />
      <span
        style={{
          clipPath: `polygon(${at(start + end)} 0, 100% 0, 100% 100%, ${at(end - start)} 100%)`,
        }}
        className="absolute inset-0 bg-fall transition-[clip-path] duration-250"
      />
    </span>
  );
}

const TONES = {
  accent: 'bg-accent',
  rise: 'bg-rise',
  fall: 'bg-fall',
  success: 'bg-success',
  warning: 'bg-warning',
  danger: 'bg-danger',
  /** For what can't be reached yet. */
  neutral: 'bg-(--text-color-hint)',
};

interface ProgressBarProps {
  /** From 0 to 1; beyond them the bar is empty or full. */
  value: number;
  /** What it measures. Without it the number stands beside the bar. */
  label?: string;
  tone?: keyof typeof TONES;
  /** Its size. */
  className?: string;
}

/** How much of something is reached. */
export function ProgressBar({
  value,
  label,
  tone = 'accent',
  className = 'h-2 w-full',
}: ProgressBarProps) {
  const percent = Math.min(Math.max(value, 0), 1) * 100;
  return (
    <span
      {...(label
        ? { role: 'progressbar', 'aria-label': label, 'aria-valuenow': Math.round(percent) }
        : { 'aria-hidden': true })}
      className={`block shrink-0 overflow-clip rounded-full bg-fill-strong p-px ${className}`}
    >
      <span className="block h-full overflow-clip rounded-full rtl:-scale-x-100">
        <span
          style={{ translate: `${percent - 100}%` }}
          className={`block h-full rounded-full transition-[translate] duration-250 ease-out ${TONES[tone]}`}
        />
      </span>
    </span>
  );
}

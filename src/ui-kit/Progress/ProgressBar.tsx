const TONES = {
  accent: 'bg-accent',
  rise: 'bg-rise',
  fall: 'bg-fall',
  success: 'bg-success',
  warning: 'bg-warning',
  danger: 'bg-danger',
  /** For a goal that can't be reached yet, such as that of a locked level. */
  neutral: 'bg-(--text-color-hint)',
};

interface ProgressBarProps {
  /** From 0 to 1. Values outside this range display an empty or a full bar. */
  value: number;
  /** Name for screen readers. Not needed if the number is displayed beside the bar. */
  label?: string;
  tone?: keyof typeof TONES;
  /** Sets the size. Replaces the default. */
  className?: string;
}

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

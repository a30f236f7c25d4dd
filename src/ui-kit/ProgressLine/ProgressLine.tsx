interface ProgressLineProps {
  /** What is loading. */
  label: string;
  /** In percent; at 100 the line fades away. */
  progress: number;
}

/** The thin line over a page that is loading. */
export function ProgressLine({ label, progress }: ProgressLineProps) {
  const percent = Math.min(Math.max(progress, 0), 100);
  const isDone = percent === 100;
  return (
    <div
      role="progressbar"
      aria-label={label}
      aria-valuenow={percent}
      aria-hidden={isDone}
      className={`h-0.75 overflow-hidden transition-opacity duration-300 rtl:-scale-x-100 ${isDone ? 'opacity-0' : ''}`}
    >
      <div
        style={{ translate: `${percent - 100}%` }}
        className="h-full rounded-r-full bg-linear-to-r from-accent/35 to-accent transition-[translate] duration-250 ease-out"
      />
    </div>
  );
}

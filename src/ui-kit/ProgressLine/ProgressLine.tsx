interface ProgressLineProps {
  /** Name of the loading page, for screen readers. */
  label: string;
  /** In percent. At 100 the line fades out. */
  progress: number;
}

/** Thin line at the top of a page that shows its loading progress. */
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

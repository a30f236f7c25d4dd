interface StepIndicatorProps {
  steps: readonly string[];
  /** Index of the current step, from 0. */
  current: number;
}

/** Row of numbered steps that shows how far the user is, for example in a form. */
export const StepIndicator = ({ steps, current }: StepIndicatorProps) => (
  <ol className="flex w-full">
    {steps.map((label, index) => {
      const isReached = index <= current;
      return (
        <li
          key={label}
          aria-current={index === current ? 'step' : undefined}
          className="relative flex min-w-0 flex-1 flex-col items-center gap-1.5 text-center"
        >
          {index > 0 && (
            <span
              className={`absolute end-1/2 top-2.75 h-0.5 w-full ${isReached ? 'bg-accent' : 'bg-fill-strong'}`}
            />
          )}
          <span
            className={`relative z-1 grid size-6 place-items-center rounded-full font-medium text-12 tabular-nums ${isReached ? 'bg-accent text-on-strong' : 'bg-fill-strong text-secondary'}`}
          >
            {index + 1}
          </span>
          <span className={`text-12 ${index === current ? '' : 'text-secondary'}`}>{label}</span>
        </li>
      );
    })}
  </ol>
);

type Fault = 'border' | 'glare' | 'blur';

interface SampleIdCardProps {
  /** Mistake that the picture shows. Omit for a good photo. */
  readonly fault?: Fault;
  readonly className: string;
}

/** Drawing of an identity card, as an example of a good or a bad photo. */
export const SampleIdCard = ({ fault, className }: SampleIdCardProps) => (
  <svg
    aria-hidden="true"
    viewBox="0 0 150 86"
    className={`rounded-lg bg-fill-strong ${className} ${fault === 'blur' ? '*:blur-[2px]' : ''}`}
  >
    <g transform={fault === 'border' ? 'translate(-30 14) scale(1.15)' : undefined}>
      <rect
        x="14"
        y="10"
        width="122"
        height="66"
        rx="6"
        className="fill-(--background-color-page)"
      />
      <g className="fill-accent">
        <circle cx="39" cy="34" r="9" />
        <path d="M23 62c0-10 7-16 16-16s16 6 16 16z" />
      </g>
      <path
        d="M68 26h54M68 38h40M68 50h54M68 62h28"
        strokeWidth="5"
        strokeLinecap="round"
        className="stroke-(--text-color-hint)"
      />
    </g>
    {fault === 'glare' && (
      <ellipse cx="96" cy="36" rx="34" ry="22" className="fill-white" opacity=".9" />
    )}
  </svg>
);

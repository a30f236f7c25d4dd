interface DividerProps {
  /** Between words on one line. */
  vertical?: boolean;
  /** For the space around it. */
  className?: string;
}

/** A line as thin as the screen can draw it. */
export function Divider({ vertical = false, className = '' }: DividerProps) {
  if (vertical) {
    return (
      <span
        aria-hidden="true"
        className={`mx-2 inline-block h-2.25 shrink-0 border-line border-s-[0.5px] ${className}`}
      />
    );
  }
  return <hr className={`border-line border-t-[0.5px] ${className}`} />;
}

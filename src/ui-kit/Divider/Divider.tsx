interface DividerProps {
  /** Whether the line is vertical, between words in the same row. */
  vertical?: boolean;
  /** For margins. */
  className?: string;
}

/** Thinnest line that the screen can display. */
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

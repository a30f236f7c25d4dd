import type { ReactNode } from 'react';

interface DottedUnderlineTextProps {
  children: ReactNode;
  /** Shows the explanation. */
  onClick: () => void;
}

/**
 * Term that opens an explanation when it is tapped. Has the font size and colour of the text around
 * it.
 */
export function DottedUnderlineText({ children, onClick }: DottedUnderlineTextProps) {
  return (
    <button
      type="button"
      onClick={onClick}
      className="pressable touch-target rounded-xs text-start underline decoration-dotted underline-offset-3"
    >
      {children}
    </button>
  );
}

import type { ReactNode } from 'react';

interface DottedUnderlineTextProps {
  children: ReactNode;
  /** Shows the explanation. */
  onClick: () => void;
}

/** A term that is explained when it is tapped. It takes the size and colour of the text around it. */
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

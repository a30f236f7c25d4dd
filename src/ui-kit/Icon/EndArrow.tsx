import { ChevronRight } from 'lucide-react';

interface EndArrowProps {
  size?: number;
  className?: string;
}

/** The arrow at the end of what leads on: its tip, and not the empty third of its box, ends the row. */
export const EndArrow = ({ size = 16, className = '' }: EndArrowProps) => (
  <ChevronRight
    size={size}
    strokeWidth={1.75}
    style={{ marginInlineEnd: -size / 3 }}
    className={`shrink-0 ${className}`}
  />
);

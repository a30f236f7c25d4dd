import { ChevronRight } from 'lucide-react';

interface EndArrowProps {
  size?: number;
  className?: string;
}

/**
 * Arrow at the end of a row that opens something. A third of the icon is empty; the negative margin
 * removes it, so that the tip is aligned with the end of the row.
 */
export const EndArrow = ({ size = 16, className = '' }: EndArrowProps) => (
  <ChevronRight
    size={size}
    strokeWidth={1.75}
    style={{ marginInlineEnd: -size / 3 }}
    className={`shrink-0 ${className}`}
  />
);

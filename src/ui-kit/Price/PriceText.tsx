import { useRef } from 'react';
import { formatDecimal } from '@/lib/numbers';
import { useFlash } from './useFlash';

interface PriceTextProps {
  /** As the server sends it. */
  price: string | null | undefined;
  /** As many as were sent, unless given. */
  places: number | undefined;
  className?: string;
}

/** A price that lives: it lights up in the colour of the step that it takes. */
export function PriceText({ price, places, className = '' }: PriceTextProps) {
  const text = useRef<HTMLSpanElement>(null);
  useFlash(text, price);
  return (
    <span ref={text} dir="ltr" className={`tabular-nums ${className}`}>
      {price ? formatDecimal(price, places) : '--'}
    </span>
  );
}

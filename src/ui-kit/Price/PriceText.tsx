import { useRef } from 'react';
import { formatDecimal } from '@/lib/numbers';
import { useFlash } from './useFlash';

interface PriceTextProps {
  /** As the exchange sends it. */
  price: string | null | undefined;
  /** Number of decimals. Undefined keeps all decimals that were sent. */
  decimals: number | undefined;
  className?: string;
}

/** Live price, which flashes in the colour for rise or fall when it changes. */
export function PriceText({ price, decimals, className = '' }: PriceTextProps) {
  const text = useRef<HTMLSpanElement>(null);
  useFlash(text, price);
  return (
    <span ref={text} dir="ltr" className={`tabular-nums ${className}`}>
      {price ? formatDecimal(price, decimals) : '--'}
    </span>
  );
}

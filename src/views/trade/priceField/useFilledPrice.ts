import { type RefObject, useEffect, useEffectEvent, useRef } from 'react';

interface FilledPrice {
  readonly field: RefObject<HTMLInputElement | null>;
  readonly price: string;
  /** Empty until one is known. */
  readonly lastPrice: string;
  /** What is known at first may be hours old. */
  readonly isLive: boolean;
  /** Called with the last price. When the symbol changes, this may happen once more for the old one. */
  readonly fill: (price: string) => void;
}

/** The price of an order begins with the last one, and returns to it when it is left empty. */
export function useFilledPrice({ field, price, lastPrice, isLive, fill }: FilledPrice) {
  const begunWith = useRef('');
  const fillIn = useEffectEvent(fill);
  useEffect(() => {
    const isTyping = document.activeElement === field.current;
    if (price !== begunWith.current) begunWith.current = '';
    const isOld = isLive && begunWith.current !== '';
    if (!lastPrice || isTyping || (price && !isOld)) return;
    begunWith.current = isLive ? '' : lastPrice;
    fillIn(lastPrice);
  }, [field, price, lastPrice, isLive]);
}

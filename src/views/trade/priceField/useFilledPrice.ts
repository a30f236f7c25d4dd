import { type RefObject, useEffect, useEffectEvent } from 'react';

interface FilledPrice {
  readonly field: RefObject<HTMLInputElement | null>;
  readonly price: string;
  /** Empty until one is known. */
  readonly lastPrice: string;
  /** What is known at first may be hours old: nobody should order by that. */
  readonly isLive: boolean;
  /** Called with the last price. When the symbol changes, this may happen once more for the old one. */
  readonly fill: (price: string) => void;
}

/** The price of an order begins with the last one, and returns to it when it is left empty. */
export function useFilledPrice({ field, price, lastPrice, isLive, fill }: FilledPrice) {
  const fillIn = useEffectEvent(fill);
  useEffect(() => {
    const isTyping = document.activeElement === field.current;
    if (lastPrice && isLive && !price && !isTyping) fillIn(lastPrice);
  }, [field, price, lastPrice, isLive]);
}

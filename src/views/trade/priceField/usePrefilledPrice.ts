import { type RefObject, useEffect, useEffectEvent, useRef } from 'react';
import { Decimal, toDecimalOrZero } from '@/lib/decimal';
import { watchForeground } from '@/platform/appLifecycle';
import { pageBlocks } from '@/ui-kit/LoadingOverlay/pageBlocks';

interface FilledPrice {
  readonly field: RefObject<HTMLInputElement | null>;
  readonly price: string;
  /** Empty until it's loaded. */
  readonly lastPrice: string;
  /** False while `lastPrice` comes from the cache. It may be hours old, so it isn't filled in. */
  readonly isLive: boolean;
  /** Number of decimals in the symbol's prices; undefined if unknown. */
  readonly decimals: number | undefined;
  /**
   * Changes the price in the form. After a switch to another symbol, this may be called once more
   * for the old one.
   */
  readonly edit: (change: (price: string) => string) => void;
}

/**
 * Fills an empty price field with the last price. That price stays fixed while the user looks at
 * the form. If they leave and come back without having edited it, it's replaced with the current
 * one.
 */
export function usePrefilledPrice({
  field,
  price,
  lastPrice,
  isLive,
  decimals,
  edit,
}: FilledPrice) {
  const filled = useRef('');

  const fillIn = useEffectEvent((last: string) => {
    const text = toDecimalOrZero(last).toFixed(decimals, Decimal.ROUND_DOWN);
    if (!/[1-9]/.test(text)) return;
    filled.current = text;
    edit((now) => now || text);
  });
  const forget = useEffectEvent(() => {
    const untouched = filled.current;
    filled.current = '';
    if (untouched) edit((now) => (now === untouched ? '' : now));
  });

  useEffect(() => {
    let isOld = false;
    // While a request with this price is in flight, the price stays in the form.
    const renew = () => {
      if (!isOld || pageBlocks.getState().length > 0) return;
      isOld = false;
      forget();
    };
    const stops = [
      watchForeground((isForeground) => {
        isOld ||= isForeground && filled.current !== '';
        renew();
      }),
      pageBlocks.subscribe(renew),
    ];
    return () => {
      for (const stop of stops) stop();
      forget();
    };
  }, []);

  useEffect(() => {
    if (price !== filled.current) filled.current = '';
    const isTyping = document.activeElement === field.current;
    if (isLive && !price && !isTyping) fillIn(lastPrice);
  }, [field, price, lastPrice, isLive]);
}

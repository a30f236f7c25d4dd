import { type RefObject, useEffect, useEffectEvent, useRef } from 'react';
import { Decimal, toDecimalOrZero } from '@/lib/decimal';
import { watchForeground } from '@/platform/appLifecycle';
import { pageBlocks } from '@/ui-kit/LoadingOverlay/pageBlocks';

interface PrefilledPriceOptions {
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
}: PrefilledPriceOptions) {
  const prefilled = useRef('');

  const fillIn = useEffectEvent((last: string) => {
    const text = toDecimalOrZero(last).toFixed(decimals, Decimal.ROUND_DOWN);
    // The price is unknown, or so low that it's rounded to zero.
    if (!/[1-9]/.test(text)) return;
    prefilled.current = text;
    edit((current) => current || text);
  });
  const clearPrefilled = useEffectEvent(() => {
    const untouched = prefilled.current;
    prefilled.current = '';
    if (untouched) edit((current) => (current === untouched ? '' : current));
  });

  useEffect(() => {
    let isStale = false;
    // While a request with this price is in flight, the price stays in the form.
    const refresh = () => {
      if (!isStale || pageBlocks.getState().length > 0) return;
      isStale = false;
      clearPrefilled();
    };
    const unsubscribers = [
      watchForeground((isForeground) => {
        isStale ||= isForeground && prefilled.current !== '';
        refresh();
      }),
      pageBlocks.subscribe(refresh),
    ];
    return () => {
      for (const unsubscribe of unsubscribers) unsubscribe();
      clearPrefilled();
    };
  }, []);

  useEffect(() => {
    if (price !== prefilled.current) prefilled.current = '';
    const isTyping = document.activeElement === field.current;
    if (isLive && !price && !isTyping) fillIn(lastPrice);
  }, [field, price, lastPrice, isLive]);
}

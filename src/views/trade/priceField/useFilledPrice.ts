import { type RefObject, useEffect, useEffectEvent, useRef } from 'react';
import { Decimal, toDecimalOrZero } from '@/lib/decimal';
import { watchForeground } from '@/platform/appLifecycle';
import { holds } from '@/ui-kit/LoadingOverlay/holds';

interface FilledPrice {
  readonly field: RefObject<HTMLInputElement | null>;
  readonly price: string;
  /** Empty until one is known. */
  readonly lastPrice: string;
  /** What is known at first may be hours old: nobody should order by that. */
  readonly isLive: boolean;
  /** Of the symbol's prices; undefined where nobody knows them. */
  readonly decimals: number | undefined;
  /** Changes the price. When the symbol changes, this may happen once more for the old one. */
  readonly edit: (change: (price: string) => string) => void;
}

/**
 * The price of an order begins with the last one, and returns to it when it is left empty. While it is
 * looked at it stands still. Who comes back to a price that he hasn't touched finds the one of then:
 * nobody has chosen the old one.
 */
export function useFilledPrice({ field, price, lastPrice, isLive, decimals, edit }: FilledPrice) {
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
    // What has left with it stands beside it until it is known what came of that.
    const renew = () => {
      if (!isOld || holds.getState().length > 0) return;
      isOld = false;
      forget();
    };
    const stops = [
      watchForeground((isForeground) => {
        isOld ||= isForeground && filled.current !== '';
        renew();
      }),
      holds.subscribe(renew),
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

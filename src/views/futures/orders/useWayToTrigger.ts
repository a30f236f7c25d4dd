import { useState } from 'react';
import { liveLastPrice, useFullTicker } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import { wayTo } from '@/lib/futures';
import { useIsSettled } from '@/ui-kit/hooks/useIsSettled';

/** Which way a planned order in this contract would wait; null while that can't be told. */
export const useLiveWay = (symbol: string, triggerPrice: string | null) =>
  wayTo(
    tryParseDecimal(triggerPrice),
    tryParseDecimal(useFullTicker('future', symbol, liveLastPrice)),
  );

/**
 * The same for a price that the user is about to order by: `way` as it was when he had typed the price, or
 * opened the sheet, and whether the market has passed it since. Who is told so then reads the present way:
 * `turn` has it named, and soon it counts.
 */
export function useWayToTrigger(symbol: string, triggerPrice: string) {
  const now = useLiveWay(symbol, triggerPrice);
  const [read, setRead] = useState({ triggerPrice, way: now, isLater: false, turns: 0 });
  const isTurnRead = useIsSettled(String(read.turns));
  const isTyped = read.triggerPrice !== triggerPrice;
  if (isTyped || (!read.way && now)) {
    setRead({ ...read, triggerPrice, way: now, isLater: !isTyped });
  }
  return {
    way: read.way,
    isPassed: read.way !== now || !isTurnRead,
    /** No price was known when this one was typed: who isn't shown the way has yet to read it. */
    isLater: read.isLater,
    turn: () => setRead({ ...read, way: now, turns: read.turns + 1 }),
  };
}

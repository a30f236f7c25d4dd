import { useState } from 'react';
import { liveLastPrice, useFullTicker } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import { wayTo } from '@/lib/futures';

/** Which way a planned order in this contract would wait; null while that can't be told. */
export const useLiveWay = (symbol: string, triggerPrice: string | null) =>
  wayTo(
    tryParseDecimal(triggerPrice),
    tryParseDecimal(useFullTicker('future', symbol, liveLastPrice)),
  );

/**
 * The same for a price that the user is about to order by: `way` as it was when he had typed the price, or
 * opened the sheet, and whether the market has passed it since.
 */
export function useWayToTrigger(symbol: string, triggerPrice: string) {
  const now = useLiveWay(symbol, triggerPrice);
  const [read, setRead] = useState({ triggerPrice, way: now });
  if (read.triggerPrice !== triggerPrice || (!read.way && now)) {
    setRead({ triggerPrice, way: now });
  }
  return { way: read.way, isPassed: read.way !== now };
}

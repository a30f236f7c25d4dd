import { type CandleSource, type Listed, latestTicker, useSymbol } from '@/data/markets';
import { useChoice } from '@/platform/storage';
import type { TimeBar } from '@/ui-kit/chart';
import { useInterval } from '../settings/interval';
import { priceKind } from '../settings/priceKind';

interface ShownCandles {
  readonly price: CandleSource['price'];
  readonly interval: TimeBar;
  /** Neither prices nor volumes can be written before the symbol is known. */
  readonly isKnown: boolean;
  /** Decimals of a price, where the exchange lists them. */
  readonly listedPrecision: number | undefined;
}

/** Some contracts come without: their prices have as many decimals as the exchange sends. */
export const sentPrecision = (listed: Listed) =>
  latestTicker(listed)?.close.split('.')[1]?.length ?? 2;

/** Which candles of a symbol the user wants to see, on whichever chart. */
export function useShownCandles({ market, symbol }: Listed): ShownCandles {
  const interval = useInterval();
  const kind = useChoice(priceKind);
  const known = useSymbol(market, symbol);
  return {
    interval,
    price: market === 'future' ? kind : 'latest',
    isKnown: known !== undefined,
    listedPrecision: known?.pricePrecision,
  };
}

/** Apart from the same symbol of the other market, and with other prices. */
export const chartId = ({ market, price, symbol }: Omit<CandleSource, 'interval'>) =>
  `${market}-${symbol}-${price}`;

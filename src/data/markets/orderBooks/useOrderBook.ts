import { useLiveValue } from '@/net/streams';
import type { MarketType } from '../MarketType';
import type { OrderBook } from './OrderBook';
import { orderBookKey, orderBooks } from './orderBooks';

/**
 * The live order book at one of the symbol's price steps (`useSymbol(…)?.depthSteps`): a new one at most once
 * per animation frame. Undefined until the first has come, and for an empty step.
 */
export const useOrderBook = (
  market: MarketType,
  symbol: string,
  step: string,
): OrderBook | undefined => useLiveValue(orderBooks[market], orderBookKey(symbol, step));

import { LiveStore, useLiveValue } from '@/data/live';
import { deepEquals } from '@/lib/deepEquals';
import { lenientList, record, text } from '@/lib/read';
import { MARKET_TYPES, type MarketType } from '../MarketType';
import { followMarket, parseExchangeSymbol } from '../marketSources';

/** Largest trading volume or largest price rise in the last 24 hours. */
export type Ranking = 'deal' | 'rise';

const readSymbols = lenientList(record({ symbol: text }));

const topSymbols = new LiveStore<readonly string[]>((key, publish) => {
  const [ranking, name] = key.split(' ');
  const market = MARKET_TYPES.find((type) => type === name) ?? 'spot';
  let last: readonly string[] | undefined;
  return followMarket(market, `market_${ranking}_24h_top10`, ({ tick }) => {
    const symbols = readSymbols(tick).map(({ symbol }) => parseExchangeSymbol(symbol));
    if (deepEquals(symbols, last)) return;
    last = symbols;
    publish(symbols);
  });
});

/** Returns the exchange's top ten in their order. Undefined until they are loaded. */
export const useTopSymbols = (
  market: MarketType,
  ranking: Ranking,
): readonly string[] | undefined => useLiveValue(topSymbols, `${ranking} ${market}`);

import { LiveStore, useLiveValue } from '@/data/live';
import { deepEquals } from '@/lib/deepEquals';
import { lenientList, record, text } from '@/lib/read';
import { MARKET_TYPES, type MarketType } from '../MarketType';
import { followMarket, symbolOfSentName } from '../marketSources';

/** Those of which most was traded in the last 24 hours, or that rose most. */
export type Ranking = 'deal' | 'rise';

const read = lenientList(record({ symbol: text }));

const topSymbols = new LiveStore<readonly string[]>((key, publish) => {
  const [ranking, name] = key.split(' ');
  const market = MARKET_TYPES.find((one) => one === name) ?? 'spot';
  let last: readonly string[] | undefined;
  return followMarket(market, `market_${ranking}_24h_top10`, ({ tick }) => {
    const symbols = read(tick).map(({ symbol }) => symbolOfSentName(symbol));
    if (deepEquals(symbols, last)) return;
    last = symbols;
    publish(symbols);
  });
});

/** The first ten as the exchange ranks them; undefined until it has told for the first time. */
export const useTopSymbols = (
  market: MarketType,
  ranking: Ranking,
): readonly string[] | undefined => useLiveValue(topSymbols, `${ranking} ${market}`);

import { dictionary, list, optional, orElse, record, textForm } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';
import type { MarketType } from '../MarketType';

/** Hourly closing prices of the last day, the oldest first. */
export type MiniChart = readonly string[];

const SOURCES = {
  spot: { path: '/v1/spot/market/kline/batch', prefix: '' },
  future: { path: '/v1/future/market/kline/batch', prefix: 'e_' },
} as const;

const readCandle = orElse(record({ close: optional(textForm, '') }), { close: '' });
const read = dictionary(orElse(record({ data: list(readCandle) }), { data: [] }));

/** By symbol; those that the exchange doesn't know are missing. */
export async function fetchMiniCharts(
  market: MarketType,
  symbols: readonly string[],
): Promise<ReadonlyMap<string, MiniChart>> {
  const { path, prefix } = SOURCES[market];
  const names = symbols.map((symbol) => prefix + symbol.toLowerCase()).join(',');
  const query = { symbols: names, scaleType: '60min', limit: '24', endIdx: '' };
  const series = dataOrThrow(await get(path, { host: 'kline', query, read }));
  return new Map(
    Object.entries(series).map(([name, { data }]) => [
      name.toUpperCase().replace('E_', ''),
      data.map(({ close }) => close).filter(Boolean),
    ]),
  );
}

/*
 * Checks that ranking falls back to stored tickers, and that a live ticker replaces the stored one
 * for its symbol alone.
 */
import { beforeAll, expect, test } from 'vitest';
import { initKvStore, writeStoredJson } from '@/platform/storage';
import { tickers } from '../tickers/MarketTickers';
import { rankByColumn } from './rankByColumn';

const ticker = (amount: string) => ({ close: '1', rose: '0', high: '1', low: '1', amount });

beforeAll(async () => {
  // The store is initialized before the tickers are written to it.
  await initKvStore();
  writeStoredJson('lastSpotTickers', { ETHUSDT: ticker('70'), SOLUSDT: ticker('80') });
});

test('sorts symbols by their cached values until the first prices arrive', () => {
  const listed = ['BTCUSDT', 'ETHUSDT', 'SOLUSDT'].map(
    (symbol) => ({ market: 'spot', symbol }) as const,
  );
  const ranked = () => rankByColumn(listed, 'Vol_Descending').map(({ symbol }) => symbol);
  // BTC has no ticker at all, so it counts as 0 and comes last.
  expect(ranked()).toEqual(['SOLUSDT', 'ETHUSDT', 'BTCUSDT']);
  tickers.spot.short.set('SOLUSDT', ticker('9'));
  // SOL's live 9 now beats its stored 80, while ETH still uses its stored 70. As text, "9" would
  // rank above "70", so this also needs the numeric conversion.
  expect(ranked()).toEqual(['ETHUSDT', 'SOLUSDT', 'BTCUSDT']);
});

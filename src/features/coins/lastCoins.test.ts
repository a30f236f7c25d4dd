/*
 * Checks the stored history of chosen coins: its length, order, duplicates, unreadable entries and
 * the older format. The clock is faked because entries are stamped in whole seconds, so each test
 * decides which choices share a second.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { resetKvStore } from '@/platform/storage';
import { forgetLastCoins, lastCoins, rememberCoin } from './lastCoins';

const KEY = 'coin_search_history_v2_deposit';

beforeEach(() => {
  vi.useFakeTimers({ now: 1_700_000_000_000 });
  return () => vi.useRealTimers();
});

test('keeps the last five coins of each purpose, without duplicates', async () => {
  await resetKvStore();
  for (const coin of ['ETH', 'BTC', 'SOL', 'XRP', 'ADA', 'TRX', 'BTC']) {
    rememberCoin('deposit', coin);
    // TRX and the second BTC get the same second. The sort is stable and `rememberCoin` puts the
    // newest first, so BTC still leads; ETH, now the sixth, drops out.
    vi.advanceTimersByTime(coin === 'TRX' ? 0 : 1000);
  }
  expect(lastCoins('deposit')).toEqual(['BTC', 'TRX', 'ADA', 'XRP', 'SOL']);
  expect(lastCoins('withdraw')).toEqual([]);
  forgetLastCoins('deposit');
  expect(lastCoins('deposit')).toEqual([]);
});

test('sorts a coin that is stored twice by its latest use', async () => {
  const used = (symbol: string, updatedAt: number) => ({ symbol, updatedAt });
  const choices = [used('BTC', 1), used('ETH', 2), used('BTC', 3), used('SOL', 0)];
  await resetKvStore({ [KEY]: JSON.stringify(choices) });
  expect(lastCoins('deposit')).toEqual(['BTC', 'ETH', 'SOL']);
});

test('skips unreadable entries, and reads the coins stored by earlier versions', async () => {
  const choices = [{ symbol: 'BTC', updatedAt: 'soon' }, 7, { symbol: 'ETH', updatedAt: 5 }];
  await resetKvStore({ [KEY]: JSON.stringify(choices) });
  expect(lastCoins('deposit')).toEqual(['ETH']);
  // The broken JSON reads as null, so the old names are used: BTC counts as chosen now and ETH a
  // second earlier. SOL ties with BTC but was put in front of it.
  await resetKvStore({ [KEY]: '{broken', coin_search_history_deposit: 'BTC, ETH' });
  rememberCoin('deposit', 'SOL');
  expect(lastCoins('deposit')).toEqual(['SOL', 'BTC', 'ETH']);
});

import { beforeAll, expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import type { Contract } from '@/data/futures/account';
import { tickers } from '@/data/markets/tickers/MarketTickers';
import { readTicker } from '@/data/markets/tickers/Ticker';
import { openExchange } from '@/net/http/testing/openExchange';
import { Prices } from './Prices';

// Connects to an exchange, which doesn't list this contract.
beforeAll(() => openExchange());

test('shows the first price of a contract, and colours the next one by its change', async () => {
  const setLastPrice = (close?: string) =>
    tickers.future.full.set('NEWUSDT', readTicker({ close }));
  setLastPrice();
  const contract = { symbol: 'NEWUSDT', pricePrecision: 1 } as Contract;
  const { container } = await render(<Prices contract={contract} />);
  setLastPrice('12.5');
  await expect.poll(() => container.querySelector('.text-rise')?.textContent).toBe('12.5');
  setLastPrice('12.4');
  await expect.poll(() => container.querySelector('.text-fall')?.textContent).toBe('12.4');
});

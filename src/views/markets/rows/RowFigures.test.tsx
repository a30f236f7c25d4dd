/*
 * Checks what the figures of a row show while data is missing or empty. Tickers are written
 * straight into the store, so no live prices are needed, and the contracts are deliberately never
 * loaded.
 */
import { beforeAll, expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { tickers } from '@/data/markets/tickers/MarketTickers';
import { openExchange } from '@/net/http/testing/openExchange';
import { MarketRowContent } from './MarketRowContent';
import { RowPriceWithValue, RowTurnover } from './RowFigures';

// Connects to an exchange, but doesn't load its contracts.
beforeAll(() => openExchange());

test('shows the unrounded price, but neither its fiat value nor the turnover, until the contracts are loaded', async () => {
  const figures = { rose: '1', high: '1', low: '1' };
  tickers.future.short.set('PEPEUSDT', { ...figures, close: '0.0000124', amount: '7916000' });
  const { container } = await render(
    <>
      <RowPriceWithValue market="future" symbol="PEPEUSDT" />
      <RowTurnover market="future" symbol="PEPEUSDT" />
    </>,
  );
  // The dashes stand for the fiat value below the price. The turnover adds nothing, because
  // without `showsUnknown` an unknown one isn't rendered at all.
  expect(container.textContent).toBe('0.0000124--');
});

test('shows dashes for all unknown figures in a row with a price curve', async () => {
  const { container } = await render(
    <MarketRowContent showsCurve showsIcon={false} market="future" symbol="NEWUSDT" />,
  );
  // In order: "-- USDT" for the turnover, "--" for the price, "--" for its fiat value, "--%" for
  // the change and "--" for the curve.
  expect(container.textContent).toMatch(/-- USDT------%--$/);
});

test('shows a turnover of 0 if the exchange sends an empty one', async () => {
  const figures = { rose: '0', high: '12', low: '12', close: '12' };
  // An empty amount counts as 0, unlike a missing ticker, whose turnover is unknown.
  tickers.spot.short.set('NEWUSDT', { ...figures, amount: '' });
  const { container } = await render(<RowTurnover market="spot" symbol="NEWUSDT" />);
  expect(container.textContent).toBe('0.00 USDT');
});

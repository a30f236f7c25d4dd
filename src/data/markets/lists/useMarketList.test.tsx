/*
 * Renders a market list in a browser, with rows that subscribe to their own prices, and counts how
 * often the list itself renders. The test goes from the default order through a stored sort choice
 * to a keyword search, each step building on the list left by the one before.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { openExchange } from '@/net/http/testing/openExchange';
import { readStored } from '@/platform/storage';
import { marketListKey, setMarketSort, startMarkets, useMarketList, useTicker } from '..';

const QUERY = { market: 'spot', quote: 'USDC' } as const;

/**
 * Does nothing until `startMarkets` has returned, so the cleanup can run even if the setup fails
 * earlier.
 */
let stop = () => {};
beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  await openExchange();
  stop = startMarkets();
});
afterEach(() => stop());

const onListRender = vi.fn();

function Row({ symbol }: { readonly symbol: string }) {
  // The subscription sits in the row, so a new price re-renders this row and not `List`.
  const price = useTicker('spot', symbol, (ticker) => ticker?.close);
  return (
    <li>
      {symbol} {price}
    </li>
  );
}

function List({ keyword }: { readonly keyword?: string }) {
  const { status, symbols } = useMarketList(QUERY, keyword);
  // Called in the render body, so the mock counts renders of the list and not those of its rows.
  onListRender();
  return (
    <ul aria-label={status}>
      {symbols.map((symbol) => (
        <Row key={symbol} symbol={symbol} />
      ))}
    </ul>
  );
}

test('re-renders a row for each price, but the list only when its order changes', async () => {
  const screen = await render(<List />);
  const rows = () =>
    screen
      .getByRole('listitem')
      .elements()
      .map((row) => row.textContent ?? '');
  // A row reads "BTCUSDC 123"; the part after the space is the price. A row without a price gives
  // 0, which the poll below waits out.
  const prices = () => rows().map((row) => Number(row.split(' ')[1]));
  await expect.poll(() => prices().length > 5 && prices().every((price) => price > 0)).toBe(true);
  expect(rows()[0]).toMatch(/^BTCUSDC/);
  // The list is sorted by the first prices only after a pause.
  await new Promise((resolve) => setTimeout(resolve, 1000));
  const first = rows().join();
  // Drops the renders from loading and the first sort, so that the count covers price changes
  // alone.
  onListRender.mockClear();
  await expect.poll(() => rows().join()).not.toBe(first);
  expect(onListRender).not.toHaveBeenCalled();

  // The key must come from the same query that the list uses, or the list wouldn't see the choice.
  setMarketSort(marketListKey(QUERY), 'Price_Ascending');
  await expect.poll(() => rows().at(-1)).toMatch(/^BTCUSDC/);
  expect(prices()).toEqual(prices().toSorted((one, other) => one - other));
  // "Price_Ascending" has index 5 in the list of sorts, and the index is what gets stored.
  expect(readStored('spot_USDC__null_null')).toBe('5');

  // Spaces, slashes and hyphens are removed and the rest is uppercased, so this searches for
  // "BTCU".
  await screen.rerender(<List keyword=" btc/u" />);
  expect(rows()).toEqual([expect.stringMatching(/^BTCUSDC/)]);
});

import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { BookSide } from './BookSide';

const asks = [
  ['123.74', '2'],
  ['123.81', '1500'],
] as const;
const contracts = { multiplier: '0.1', quantityPrecision: 1 };

test('levels are merged, marked where the user has an order, and picked in full', async () => {
  const onPick = vi.fn();
  const { container, getByRole } = await render(
    <BookSide
      side="ask"
      levels={asks}
      rows={3}
      step="0.1"
      known={contracts}
      ownPrices={new Set(['123.8'])}
      onPick={onPick}
    />,
  );
  const rows = [...container.querySelectorAll('li')];
  expect(rows.map(({ textContent }) => textContent)).toEqual(['0.2123.7', '150.0123.8', '----']);
  expect(rows.map((row) => row.querySelector('[data-own-order]') !== null)).toEqual([
    false,
    true,
    false,
  ]);
  expect(getByRole('button').elements()).toHaveLength(2);
  await getByRole('button').last().click();
  expect(onPick).toHaveBeenCalledWith('123.81');
});

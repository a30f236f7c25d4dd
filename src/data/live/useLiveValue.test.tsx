import { Activity } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { LiveStore } from './LiveStore';
import { useLiveValue } from './useLiveValue';

interface Ticker {
  price: number;
  volume: number;
}

const open = vi.fn();
const close = vi.fn();
const rendered = vi.fn();
let tickers: LiveStore<Ticker>;
let publish: (ticker: Ticker) => void;

beforeEach(() => {
  vi.clearAllMocks();
  tickers = new LiveStore<Ticker>((symbol, onTicker) => {
    open(symbol);
    publish = onTicker;
    return () => close(symbol);
  });
});

const frame = () => new Promise(requestAnimationFrame);

function Price({ symbol }: { symbol: string }) {
  const price = useLiveValue(tickers, symbol, (ticker) => ticker?.price);
  rendered(price);
  return <output>{price ?? 'loading'}</output>;
}

it("renders once for a thousand updates, and not for values that it doesn't use", async () => {
  const screen = await render(<Price symbol="BTCUSDT" />);
  await expect.element(screen.getByRole('status')).toHaveTextContent('loading');
  for (let price = 1; price <= 1000; price++) publish({ price, volume: 0 });
  await expect.element(screen.getByRole('status')).toHaveTextContent('1000');
  expect(rendered.mock.calls).toEqual([[undefined], [1000]]);

  publish({ price: 1000, volume: 5 });
  tickers.set('ETHUSDT', { price: 3, volume: 0 });
  await frame();
  await frame();
  expect(rendered).toHaveBeenCalledTimes(2);
});

it('keeps the source open only while a visible component uses its values', async () => {
  const page = (mode: 'visible' | 'hidden', symbol: string) => (
    <Activity mode={mode}>
      <Price symbol={symbol} />
      <Price symbol={symbol} />
    </Activity>
  );
  const screen = await render(page('visible', 'BTCUSDT'));
  expect(open.mock.calls).toEqual([['BTCUSDT']]);
  await screen.rerender(page('visible', 'ETHUSDT'));
  expect(open.mock.calls).toEqual([['BTCUSDT'], ['ETHUSDT']]);
  expect(close.mock.calls).toEqual([['BTCUSDT']]);
  await screen.rerender(page('hidden', 'ETHUSDT'));
  expect(close.mock.calls).toEqual([['BTCUSDT'], ['ETHUSDT']]);
  await screen.rerender(page('visible', 'ETHUSDT'));
  expect(open).toHaveBeenCalledTimes(3);
});

it('shows no values of the previous account after the store was cleared', async () => {
  const screen = await render(<Price symbol="BTCUSDT" />);
  publish({ price: 7, volume: 0 });
  await expect.element(screen.getByRole('status')).toHaveTextContent('7');
  tickers.clear();
  await expect.element(screen.getByRole('status')).toHaveTextContent('loading');
});

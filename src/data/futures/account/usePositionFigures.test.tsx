import { expect, test } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { reloadSymbols } from '@/data/markets';
import { Decimal } from '@/lib/decimal';
import { openExchange } from '@/net/http/testing/openExchange';
import { futuresPublicStream } from '@/net/streams';
import { resetKvStore } from '@/platform/storage';
import { readFuturesPosition } from './FuturesPosition';
import { setPnlPriceBasis, usePnlPriceBasis } from './pnlPriceBasis';
import { useMarginRatio, useMarkPrice, usePositionProfit } from './usePositionFigures';

test('shows the profit that the exchange has sent if the contract is no longer listed', async () => {
  await openExchange();
  const position = readFuturesPosition({
    id: 1,
    symbol: 'GONE-USDT',
    orderSide: 'BUY',
    positionVolume: '2',
    unRealizedAmount: '20',
    returnRate: '0.4',
  });
  const { result } = await renderHook(() => usePositionProfit(position));
  expect([result.current.profit, result.current.returnRate].map(String)).toEqual(['20', '0.4']);
});

test('uses the newest known mark price while the price stream is disconnected', async () => {
  const exchange = await openExchange();
  const receivePosition = () =>
    readFuturesPosition({ id: 1, symbol: 'BTC-USDT', orderSide: 'BUY', indexPrice: '1' });
  const position = receivePosition();
  const { result, rerender } = await renderHook(
    (currentPosition = position) => useMarkPrice(currentPosition),
    {
      initialProps: position,
    },
  );
  await expect.poll(() => Number(result.current)).toBeGreaterThan(1);

  await exchange.beginScenario('stream gap', { seconds: 600 });
  await expect.poll(() => futuresPublicStream.connected.getState()).toBe(false);
  await rerender(position);
  expect(Number(result.current)).toBeGreaterThan(1);
  await rerender(receivePosition());
  expect(String(result.current)).toBe('1');
});

test('calculates the margin ratio of a position without a margin mode from its own margin', async () => {
  await openExchange();
  await reloadSymbols('future');
  const position = readFuturesPosition({
    id: 1,
    symbol: 'BTC-USDT',
    orderSide: 'BUY',
    positionVolume: '500',
    openAvgPrice: '60000',
    openAmount: '1500',
    indexPrice: '58800',
    keepRate: '0.004',
    maxFeeRate: '0.00075',
  });
  const account = { balance: new Decimal(5000), positions: [position] };
  const { result } = await renderHook(() => useMarginRatio(position, account));
  await expect.poll(() => Number(result.current)).toBeGreaterThan(0);
});

test('calculates profits with the last price until the user chooses the mark price', async () => {
  await resetKvStore();
  const { result, act } = await renderHook(usePnlPriceBasis);
  expect(result.current).toBe('latest');
  await act(() => setPnlPriceBasis('mark'));
  expect(result.current).toBe('mark');
});

import { expect, test } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { openExchange } from '@/net/http/testing/openExchange';
import { readFuturesPosition } from './FuturesPosition';
import { usePositionProfit } from './usePositionFigures';

test('a position in a contract that is no longer listed shows what was sent', async () => {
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
  expect([result.current.profit, result.current.share].map(String)).toEqual(['20', '0.4']);
});

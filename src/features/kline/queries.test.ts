/*
 * Checks which futures orders become marks on the chart, and at what time, with a stubbed `fetch`
 * that returns a fixed order list.
 */
import { QueryClient } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import { connectTo } from '@/net/http/testing/connectTo';
import { tradeMarksQuery } from './queries';

const FILLED = 2;
const CANCELLED = 4;

test('marks an order at the time when it was filled, not when it was placed', async () => {
  await connectTo({ port: 1 });
  const order = { side: 'BUY', status: FILLED, ctime: 1000 };
  // Without `mtime`, order 2 falls back to `ctime` 1000. Order 3 has a time but is dropped for its
  // status.
  const orderList = [
    { ...order, orderId: '1', mtime: 5000 },
    { ...order, orderId: '2' },
    { ...order, orderId: '3', mtime: 5000, status: CANCELLED },
  ];
  vi.stubGlobal('fetch', async () => Response.json({ code: '0', msg: '', data: { orderList } }));
  const marks = await new QueryClient().fetchQuery(
    tradeMarksQuery({ market: 'future', symbol: 'BTCUSDT' }),
  );
  expect(marks.map(({ id, time }) => [id, time])).toEqual([
    ['1', 5000],
    ['2', 1000],
  ]);
});

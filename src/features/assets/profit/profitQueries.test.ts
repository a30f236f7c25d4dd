/*
 * Runs the profit queries against a local test exchange whose responses are forced for each test,
 * so that the requests, the readers and the handling of the success flag are tested together. One
 * server and one session are shared by all tests here, and each test that fetches sets its own
 * response first. The stale time of a month is tested without any request.
 */
import { QueryClient } from '@tanstack/react-query';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { readForcedResponses } from '../../../../sandbox/http/readForcedResponses';
import { startTestExchange, type TestExchange } from '../../../../sandbox/testing';
import { monthStaleTime, profitQueries } from './profitQueries';

let server: TestExchange;
beforeAll(async () => {
  // The streams log warnings, because there is no browser here.
  for (const method of ['debug', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  // The order matters: the client can be connected only to a running server, and signing in needs
  // this connection.
  server = await startTestExchange();
  await connectTo(server);
  await signInTo(server);
});
afterAll(() => server.close());

test('accepts a response about the spot account by its flag `succ`, not its code, and keeps days without a date', async () => {
  const path = '/spot/api/profit-loss/spot/analysis/chart';
  const query = profitQueries.chart('spot', '2026-05-01', '2026-05-07');
  const fetchChart = (code: string) => {
    const response = { path, code, data: [{ dayProfitLoss: '5' }, { day: '2026-05-07' }] };
    server.exchange().conditions.forcedResponses = readForcedResponses([response]);
    // A new client has an empty cache, so the second call can't be answered with the result of the
    // first.
    return new QueryClient().fetchQuery({ ...query, retry: false });
  };
  // The entry without a date stays in the list with an empty name.
  expect((await fetchChart('0')).days.map(({ day }) => day)).toEqual(['', '2026-05-07']);
  // Other endpoints use "200" for success, but here the flag `succ` in the response is false.
  await expect(fetchChart('200')).rejects.toThrow();
});

test('reads the profit of an account that started empty, whose rates are "NaN"', async () => {
  const path = '/spot/api/profit-loss/spot/stats';
  // "NaN" appears both at the top level and within the list, because each has its own reader for
  // rates.
  const assetsDistribute = [{ coinName: 'USDT', proportion: 'NaN', allBalance: '5' }];
  const data = {
    usdtTotalBalance: '5',
    todayProfitLoss: '5',
    todayProfitLossRate: 'NaN',
    assetsDistribute,
  };
  server.exchange().conditions.forcedResponses = readForcedResponses([{ path, code: '0', data }]);
  expect(await new QueryClient().fetchQuery(profitQueries.stats('spot'))).toMatchObject({
    usdtTotalBalance: '5',
    todayProfitLoss: '5',
    todayProfitLossRate: '0',
    assetsDistribute: [{ proportion: '0', allBalance: '5' }],
  });
});

test.each([
  ['in its last hour', '2026-12-31T23:00:00Z', 0],
  ['after its end', '2027-01-01T00:00:00Z', Number.POSITIVE_INFINITY],
])('sets the stale time of a month that was loaded %s (%s) to %s', (_, loaded, staleTime) => {
  // December is the edge case: Date.UTC(2026, 12) rolls over to the start of 2027. A load at
  // exactly this moment already counts as after the end.
  const state = { dataUpdatedAt: Date.parse(loaded) };
  expect(monthStaleTime('2026-12')({ state })).toBe(staleTime);
});

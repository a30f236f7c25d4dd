import { QueryClient } from '@tanstack/react-query';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { readForcedAnswers } from '../../../../sandbox/http/readForcedAnswers';
import { startTestExchange, type TestExchange } from '../../../../sandbox/testing';
import { profitQueries, untilItsEnd } from './profitQueries';

let server: TestExchange;
beforeAll(async () => {
  // The streams have no browser here, and say so.
  for (const method of ['debug', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  server = await startTestExchange();
  await connectTo(server);
  await signInTo(server);
});
afterAll(() => server.close());

test('the flag says whether there is a chart of the spot account, and days without a name stay in it', async () => {
  const path = '/spot/api/profit-loss/spot/analysis/chart';
  const query = profitQueries.chart('spot', '2026-05-01', '2026-05-07');
  const ask = (code: string) => {
    const answer = { path, code, data: [{ dayProfitLoss: '5' }, { day: '2026-05-07' }] };
    server.exchange().conditions.forced = readForcedAnswers([answer]);
    return new QueryClient().fetchQuery({ ...query, retry: false });
  };
  expect((await ask('0')).days.map(({ day }) => day)).toEqual(['', '2026-05-07']);
  // A success elsewhere, but the flag that comes with it says no.
  await expect(ask('200')).rejects.toThrow();
});

test('an account that began with nothing has a worth and gains, whatever its rates are', async () => {
  const path = '/spot/api/profit-loss/spot/stats';
  const assetsDistribute = [{ coinName: 'USDT', proportion: 'NaN', allBalance: '5' }];
  const data = {
    usdtTotalBalance: '5',
    todayProfitLoss: '5',
    todayProfitLossRate: 'NaN',
    assetsDistribute,
  };
  server.exchange().conditions.forced = readForcedAnswers([{ path, code: '0', data }]);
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
])('a month that was loaded %s is asked for again, or never', (_, loaded, staleTime) => {
  const state = { dataUpdatedAt: Date.parse(loaded) };
  expect(untilItsEnd('2026-12')({ state })).toBe(staleTime);
});

import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { anyTime } from '@/data/sending/testing/anyTime';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { autoSubscriptionLookUp } from './earn.lookUp';

let server: TestExchange;
beforeAll(async () => {
  for (const method of ['debug', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  server = await startTestExchange();
  await connectTo(server);
  await signInTo(server);
});
afterAll(() => server.close());

const path = '/api/earn/auto-subscribe/list/status';

test.each([
  ['it is on for one coin', { symbols: [{ symbol: 'BTC', enabled: true }] }, false],
  ['it is on for no coin', { symbols: [{ symbol: 'BTC' }] }, true],
  ['the response is empty', null, true],
  ['it is on for all coins, and none is listed', { globalEnabled: true }, false],
])('finds out whether auto-subscribe is off when %s: $2', async (_, data, isDone) => {
  const responses = [{ path, code: '0', data, times: 2 }];
  await server.request('sandbox/scenario', { name: 'default', responses });
  expect(await autoSubscriptionLookUp({ isOn: false }).find?.(anyTime)).toBe(isDone);
  expect(await autoSubscriptionLookUp({ coin: 'BTC', isOn: false }).find?.(anyTime)).toBe(isDone);
});

import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { anyTime } from '@/data/sending/testing/anyTime';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { findSwitched } from './earn.lookUp';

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
  ['one coin is on by itself', { symbols: [{ symbol: 'BTC', enabled: true }] }, false],
  ['none is on', { symbols: [{ symbol: 'BTC' }] }, true],
  ['there is nothing to say', null, true],
  ['all are on, and none is named', { globalEnabled: true }, false],
])('where %s, "all off" is done: %3$s', async (_, data, isDone) => {
  const answers = [{ path, code: '0', data, times: 2 }];
  await server.ask('sandbox/scenario', { name: 'default', answers });
  expect(await findSwitched({ isOn: false }).find?.(anyTime)).toBe(isDone);
  expect(await findSwitched({ coin: 'BTC', isOn: false }).find?.(anyTime)).toBe(isDone);
});

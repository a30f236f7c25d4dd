import { afterAll, expect, test, vi } from 'vitest';
import { positionList } from '@/data/futures/account';
import { reloadSymbols } from '@/data/markets';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { beginScenario } from '../../../../sandbox/scenarios';
import { startTestExchange } from '../../../../sandbox/testing';
import { positionName } from './positionName';

const server = await startTestExchange();
afterAll(() => server.close());

test('keeps the size of a position and its coin on the same line', async () => {
  for (const method of ['debug', 'warn', 'error'] as const) {
    vi.spyOn(console, method).mockImplementation(() => {});
  }
  await connectTo(server);
  await signInTo(server);
  await reloadSymbols('future');
  beginScenario(server.exchange(), 'futures positions', {});
  const [position] = (await positionList.load()) ?? [];
  expect(position && positionName(position)).toMatch(/^[A-Z]+ [多空] \d+X, [\d.]+\u00a0[A-Z]+$/);
});

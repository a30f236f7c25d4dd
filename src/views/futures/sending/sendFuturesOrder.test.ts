import { afterEach, expect, test, vi } from 'vitest';
import { changeMarginModeAction } from '@/data/futures/account';
import type { FuturesOrderRequest } from '@/data/futures/orders';
import { findSymbol, reloadSymbols } from '@/data/markets';
import { sendOnce } from '@/data/sending';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { startTestExchange } from '../../../../sandbox/testing';
import { sendFuturesOrder } from './sendFuturesOrder';

vi.mock('@/platform/haptics', () => ({ vibrateTwice() {} }));

const server = await startTestExchange();
afterEach(() => server.close());

const ORDER: FuturesOrderRequest = {
  contractId: 1,
  marginMode: 'cross',
  leverage: 20,
  open: true,
  buy: true,
  type: 1,
  price: '50000',
  volume: '16',
};

test('opens no position while the margin mode of its contract is being changed, but still closes positions', async () => {
  for (const method of ['debug', 'warn', 'error'] as const) {
    vi.spyOn(console, method).mockImplementation(() => {});
  }
  await connectTo(server);
  await signInTo(server);
  await reloadSymbols('future');
  const contract = findSymbol('future', 'BTCUSDT');
  if (!contract) throw new Error('The sandbox has no contract BTCUSDT');
  const { fetch } = globalThis;
  vi.spyOn(globalThis, 'fetch').mockImplementation((...request) =>
    String(request[0]).includes('margin_model_edit') ? new Promise(() => {}) : fetch(...request),
  );
  void sendOnce(changeMarginModeAction(contract, 'isolated', 'merged').action);
  expect(await sendFuturesOrder('opening order', ORDER)).toEqual({ kind: 'busy' });
  const closingOutcome = await sendFuturesOrder('closing order', { ...ORDER, onlyReduces: true });
  expect(closingOutcome).toMatchObject({ kind: 'placed' });
});

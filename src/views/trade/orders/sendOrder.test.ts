import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { defineLookUp } from '@/data/sending';
import { anything } from '@/lib/read';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { openedOverlays, openOverlay } from '@/ui-kit/overlays/openOverlay';
import { toastStore } from '@/ui-kit/Toast/showToast';
import { startTestExchange, type TestExchange } from '../../../../sandbox/testing';
import { sendOrder } from './sendOrder';

let server: TestExchange;

beforeEach(async () => {
  for (const method of ['debug', 'warn', 'error'] as const) {
    vi.spyOn(console, method).mockImplementation(() => {});
  }
  server = await startTestExchange();
  await connectTo(server);
  await signInTo(server);
});
afterEach(() => server.close());

test('shows "Placed" without naming the order if its sheet closes right after placing', async () => {
  void openOverlay(() => null);
  const outcome = await sendOrder(
    {
      key: 'order',
      path: '/spot/api/contract/co_transfer',
      body: { transferType: 'wallet_to_contract', coinSymbol: 'USDT', amount: 5 },
      read: anything,
      lookUp: defineLookUp('test', { title: () => 'Test', find: null })(null),
    },
    {
      placed: 'Placed',
      // Never resolves, as if it took long to find out the order's state.
      watcher: { stateOf: () => new Promise(() => {}), end: () => {} },
      orderIdOf: () => '1',
    },
  );
  expect(outcome).toMatchObject({ kind: 'placed' });
  for (const { remove } of openedOverlays.getState()) remove();
  await vi.waitFor(() => expect(toastStore.getState().toast?.text).toBe('Placed'));
});

import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { isCompletePosition, positionList } from '@/data/futures/account';
import { orderBody } from '@/data/futures/orders';
import { loadedSymbols, reloadSymbols } from '@/data/markets';
import { anything } from '@/lib/read';
import { post } from '@/net/http';
import { openExchange } from '@/net/http/testing/openExchange';
import { SessionBoundary } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import { MarginSheet } from './MarginSheet';

test('shows no liquidation price for more margin than is available', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  await signInTo(await openExchange());
  await reloadSymbols('future');
  const isolated = { contractId: 1, marginModel: 2, mergeSplitFlag: 1 };
  await post('/futures/api/user/margin_model_edit_v2', { body: isolated, read: anything });
  const order = { contractId: 1, marginMode: 'isolated', leverage: 20, open: true } as const;
  const body = orderBody({ ...order, buy: false, type: 2, price: null, volume: '960' });
  await post('/futures/api/order/order_create', { body, read: anything });
  const [position] = await positionList.loadOrThrow();
  const contract = loadedSymbols('future').get('BTCUSDT');
  if (!position || !isCompletePosition(position) || !contract)
    throw new Error('The order has opened no position');
  await render(
    <SessionBoundary>
      <MarginSheet position={position} contract={contract} onDone={() => {}} />
    </SessionBoundary>,
  );
  const forecast = page.getByText(/^预估强平价/).element().parentElement;
  const amount = page.getByRole('textbox', { name: '增加保证金数量' });
  await amount.fill('100');
  await expect.poll(() => forecast?.textContent).toMatch(/\d,\d{3}/);
  await amount.fill('99999');
  await expect.poll(() => forecast?.textContent).toMatch(/--$/);
});

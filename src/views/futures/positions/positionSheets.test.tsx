import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { type FuturesPosition, positionList } from '@/data/futures/account';
import { reloadSymbols } from '@/data/markets';
import { openExchange } from '@/net/http/testing/openExchange';
import { AccountView } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import { appBackLayer } from '@/ui-kit/overlays/BackLayer';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import '@/ui-kit/styles.css';
import { openAddition, openTargets } from './positionSheets';

const confirm = () => page.getByRole('button', { name: '确认', exact: true });

/** What was sent holds it for three seconds. */
const leaveSheet = () =>
  expect
    .poll(() => {
      appBackLayer.press();
      return confirm().query();
    })
    .toBeNull();

test('a lost addition holds up no stop loss, and says so itself where another one waits for it', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange);
  await reloadSymbols('future');
  await exchange.begin('futures positions');
  const positions = await positionList.load();
  const position = positions?.find(({ symbol }) => symbol === 'ETHUSDT') as FuturesPosition;
  const answers = [{ path: '/futures/api/order/order_create', status: 502 }];
  await exchange.begin('default', { answers });
  await render(
    <AccountView>
      <OverlayHost />
    </AccountView>,
  );
  const add = async () => {
    void openAddition(position);
    await page.getByRole('textbox', { name: '保证金' }).fill('10');
    await expect.element(confirm()).toHaveAttribute('aria-busy', 'false');
    await confirm().click();
  };
  const checking = page.getByText('正在确认：合约委托 ETHUSDT');
  await add();
  await expect.element(checking).toBeVisible();
  await leaveSheet();

  void openTargets(position);
  await page.getByRole('textbox', { name: '止损触发价' }).fill('1000');
  await confirm().click();
  await expect.element(page.getByText('操作成功')).toBeVisible();
  await expect.element(confirm()).not.toBeInTheDocument();

  await add();
  await expect.element(checking).toBeVisible();
  await leaveSheet();
});

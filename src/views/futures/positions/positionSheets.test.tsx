/*
 * Runs the increase and target sheets in a browser against a test exchange, to check what they
 * allow while a request is pending or its result is unknown. `openPositions` signs in, loads the
 * positions and renders just the overlay host, because the sheets are opened by function calls and
 * need no page around them. Both tests find their elements by the Chinese texts.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { type FuturesPosition, positionList } from '@/data/futures/account';
import { isTargetOf } from '@/data/futures/orders';
import { triggerOrderList } from '@/data/futures/orders/openOrders';
import { reloadSymbols } from '@/data/markets';
import { holdResponse } from '@/net/http/testing/holdResponse';
import { openExchange } from '@/net/http/testing/openExchange';
import { SessionBoundary } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import { appBackLayer } from '@/ui-kit/overlays/BackLayer';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import '@/ui-kit/styles.css';
import { openIncreaseSheet, openTargetSheet } from './positionSheets';

/**
 * A function, so that each use looks the button up again in whichever sheet is open at that
 * moment.
 */
const confirm = () => page.getByRole('button', { name: '确认', exact: true });

/** A pending request blocks the sheet for three seconds. */
const leaveSheet = () =>
  expect
    .poll(() => {
      // Pressed again on each poll, since a press during the block doesn't close the sheet.
      // Polling ends when the confirm button is gone.
      appBackLayer.pressBack();
      return confirm().query();
    })
    .toBeNull();

async function openPositions() {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange);
  await reloadSymbols('future');
  // Has to begin before the positions are loaded, because the ETHUSDT position below comes from
  // this scenario.
  await exchange.beginScenario('futures positions');
  const positions = await positionList.load();
  const position = positions?.find(({ symbol }) => symbol === 'ETHUSDT') as FuturesPosition;
  await render(
    <SessionBoundary>
      <OverlayHost />
    </SessionBoundary>,
  );
  return { exchange, position };
}

test('sets a stop loss while an earlier addition is being checked, but refuses a second addition', async () => {
  const { exchange, position } = await openPositions();
  // A 502 doesn't tell whether the order was placed, so the addition remains in checking for the
  // rest of the test.
  const responses = [{ path: '/futures/api/order/order_create', status: 502 }];
  await exchange.beginScenario('default', { responses });
  const add = async () => {
    // Not awaited, because the next steps need the sheet while it is open.
    void openIncreaseSheet(position);
    await page.getByRole('textbox', { name: '保证金' }).fill('10');
    // Waits until the button is idle after the amount was entered, so that the click isn't made on
    // a busy button.
    await expect.element(confirm()).toHaveAttribute('aria-busy', 'false');
    await confirm().click();
  };
  // Source of a regular expression, shared by both messages about the addition. The amount is
  // matched loosely because it depends on the price. The full-width brackets need no escaping.
  const title = '市价买入 [\\d,.]+ USDT 的 ETH（合约、ETHUSDT）';
  await add();
  await expect.element(page.getByText(new RegExp(`^正在确认：${title}$`))).toBeVisible();
  await leaveSheet();

  // A stop loss is a different kind of change from an addition, so the unresolved order must not
  // hold it up.
  void openTargetSheet(position);
  await page.getByRole('textbox', { name: '止损触发价' }).fill('1000');
  await confirm().click();
  await expect.element(page.getByText('操作成功')).toBeVisible();
  await expect.element(confirm()).not.toBeInTheDocument();

  // The same kind of change again, while the first is unresolved: it must be refused without being
  // sent.
  await add();
  await expect
    .element(page.getByText(new RegExp(`^${title} 仍在确认中，本次操作未提交$`)))
    .toBeVisible();
  await leaveSheet();
});

test('sets a partial target only once, and ignores input while the request is pending', async () => {
  const { position } = await openPositions();
  // Keeps the response back until `respond()` is called, which leaves time to type while the
  // request is pending.
  const respond = holdResponse('condition_create');
  void openTargetSheet(position);
  await page.getByRole('tab', { name: '分批' }).click();
  const form = page.getByRole('tabpanel', { name: '分批' });
  await form.getByRole('textbox', { name: '止损触发价' }).fill('1000');
  const quantity = form.getByRole('textbox', { name: '委托数量' }).last();
  // Read before confirming, to compare with the value after the attempt to type.
  const entered = (quantity.element() as HTMLInputElement).value;
  await form.getByRole('button', { name: '确认' }).click();
  await expect
    .element(page.getByText(/^正在确认：止损 1,000 ETHUSDT（[\d.]+ ETH）$/))
    .toBeVisible();
  quantity.element().scrollIntoView();
  // `force` skips the checks that would otherwise make the click wait for a field that accepts
  // input.
  await quantity.click({ force: true });
  await userEvent.keyboard('1');
  await expect.element(quantity).toHaveValue(entered);
  respond();
  await expect.element(confirm()).not.toBeInTheDocument();
  // Loaded from the exchange again instead of read from the screen. Exactly one trigger price of
  // 1000 shows that the target was set, and not twice.
  const targets = (await triggerOrderList.load())?.filter(isTargetOf(position));
  expect(targets?.map(({ triggerPrice }) => Number(triggerPrice))).toEqual([1000]);
});

import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { giveFunds } from '../sandbox/features/assets/accounts';
import { spotOrdersOf } from '../sandbox/features/spot/SpotOrders';
import { openPhone } from './support/openPhone';
import {
  boxOf,
  button,
  dialog,
  mainTab,
  settle,
  waitForPath,
  waitForText,
} from './support/pageElements';
import { NEW_USER_EMAIL, register } from './support/register';
import { signIn } from './support/signIn';

/** Double-taps a position, whatever is displayed there at the second tap. */
async function tapTwice(page: Page, { x, y }: { readonly x: number; readonly y: number }) {
  await page.touchscreen.tap(x, y);
  await page.waitForTimeout(250);
  await page.touchscreen.tap(x, y);
}

test('places no order on the page below when "back" is double-tapped during a slow transfer', async () => {
  const phone = await openPhone('/login');
  const { page, exchange, beginScenario } = phone;
  await signIn(phone);
  await mainTab(page, '现货').tap();
  const field = (name: string) => page.getByRole('textbox', { name }).first();
  await field('价格').fill('40000');
  await field('数量').fill('0.01');
  const orders = () => spotOrdersOf(exchange).ordersOf('10000001').length;
  const before = orders();
  const buy = await boxOf(button(page, '买入 BTC'));
  // The balance above the order button opens the transfer page.
  await page
    .getByRole('button', { name: /^[\d,.]+ USDT$/ })
    .first()
    .tap();
  await waitForPath(page, '/dwTransferScreen');
  await page.getByPlaceholder('请输入划转数量').fill('50');
  beginScenario('slow network', { milliseconds: 7000 });
  await button(page, '确认').last().tap();
  const back = await boxOf(dialog(page, '加载中').getByRole('button', { name: '返回' }));
  const y = back.y + back.height / 2;
  expect(y).toBeGreaterThan(buy.y);
  expect(y).toBeLessThan(buy.y + buy.height);
  await tapTwice(page, { x: back.x + back.width / 2, y });
  await settle(page);
  expect(orders()).toBe(before);
});

test('opens the deposit page after a double tap on "deposit" on a slow network, without any message', async () => {
  const { page, exchange, beginScenario } = await openPhone('/login');
  await register(page, exchange);
  giveFunds(exchange, { email: NEW_USER_EMAIL, coin: 'USDT', amount: '10' });
  await mainTab(page, '现货').tap();
  await waitForText(page, '10.00 USDT');
  await button(page, '市价').tap();
  await page.getByRole('textbox', { name: '金额' }).first().fill('100');
  await button(page, '买入 BTC').tap();
  const deposit = await boxOf(button(page, '充币').last());
  // Wait for longer than `LATE_AFTER_MS`, like a user who reads the dialog first.
  await page.waitForTimeout(3500);
  beginScenario('slow network', { milliseconds: 1200 });
  await tapTwice(page, { x: deposit.x + deposit.width / 2, y: deposit.y + deposit.height / 2 });
  await page.waitForURL(/deposit/i);
  await settle(page);
  expect(page.url()).toMatch(/deposit/i);
  expect(await page.locator('.toast').allInnerTexts()).toEqual([]);
});

test("doesn't ask whether to discard shortcuts that are already being saved", async () => {
  const phone = await openPhone('/login');
  const { page, beginScenario } = phone;
  await signIn(phone);
  await page.goto('/quickEntry');
  await button(page, '编辑').tap();
  await page.getByRole('button', { name: /^移除/ }).first().tap();
  await settle(page);
  beginScenario('slow network', { milliseconds: 5000 });
  await button(page, '完成').tap();
  await dialog(page, '加载中').getByRole('button', { name: '返回' }).tap();
  await button(page, '编辑').waitFor();
  await settle(page);
  await waitForPath(page, '/quickEntry');
  expect(await dialog(page, '放弃编辑？').count()).toBe(0);
});

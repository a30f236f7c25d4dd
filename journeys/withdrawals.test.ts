import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { accountFromOptions } from '../sandbox/scenarios/accountFromOptions';
import { openPhone, type Phone } from './support/openPhone';
import { button, mainTab, visibleText } from './support/pageElements';
import { signIn } from './support/signIn';
import { verifyUser } from './support/verifyUser';

const EMAIL = 'demo@tembix.test';
const ADDRESS = 'TJRabPrwbZy45sbavfcjinPJC18kjpRTv8';

const amountField = (page: Page) =>
  page.getByRole('textbox', { name: '提币数量' }).locator('visible=true');

function usdtBalances({ exchange }: Phone, email: string): string[] {
  const account = accountFromOptions(exchange, { email });
  const { free, frozen } = exchange.ledger.balanceOf({ account, wallet: 'spot', coin: 'USDT' });
  return [free, frozen].map(String);
}

/**
 * Waits until only the withdrawal form is displayed and has stopped moving. During the animation, a
 * tap would first scroll the form into view and thereby switch its tabs.
 */
async function waitForForm(page: Page) {
  const title = page.getByRole('heading', { level: 1 });
  await expect.poll(() => title.allTextContents()).toEqual([expect.stringContaining('发送')]);
  const middle = async () => {
    const { x = 0, width = 0 } = (await title.boundingBox()) ?? {};
    return Math.round(x + width / 2);
  };
  // The screen is 390 pixels wide.
  await expect.poll(middle).toBe(390 / 2);
}

/** Fills in the form with an address from the address book, up to the confirmation. */
async function fillIn(page: Page, amount: string) {
  await waitForForm(page);
  await button(page, '地址簿').tap();
  await visibleText(page, /Ledger/).tap();
  await amountField(page).fill(amount);
  await button(page, '提币').tap();
  await visibleText(page, '确认订单').waitFor();
}

test('withdraws coins to a saved address, refunds a cancelled withdrawal, and transfers coins to another user', async () => {
  const phone = await openPhone('/login');
  const { page, exchange, beginScenario } = phone;
  await signIn(phone);
  beginScenario('authenticator', { email: EMAIL });

  await mainTab(page, '资产').tap();
  await button(page, '提币').first().tap();
  await page.getByRole('button', { name: /^提币 将/ }).tap();
  await page.getByRole('button', { name: /^USDT ?Tether/ }).tap();
  await waitForForm(page);
  await button(page, '地址簿').tap();
  await button(page, '新增').tap();
  await page.getByRole('heading', { name: '添加地址' }).waitFor();
  await page.getByText('请选择网络').last().tap();
  await page.getByRole('button', { name: /^TRC20/ }).tap();
  await page.getByRole('textbox', { name: '提币地址' }).locator('visible=true').fill(ADDRESS);
  await page.getByPlaceholder('请输入备注').fill('Ledger');
  await button(page, '提交').tap();
  await verifyUser(phone);

  await fillIn(page, '100');
  await visibleText(page, '99 USDT').waitFor();
  await button(page, '确认').tap();
  await verifyUser(phone);
  await visibleText(page, '待审核').waitFor();
  expect(usdtBalances(phone, EMAIL)).toEqual(['12400.5', '100']);
  await button(page, '撤销提币申请').tap();
  await button(page, '确认撤销').tap();
  await visibleText(page, '已撤销').waitFor();
  expect(usdtBalances(phone, EMAIL)).toEqual(['12500.5', '0']);

  await button(page, '再提一笔').tap();
  await fillIn(page, '51.25');
  // The exchange receives the withdrawal, but the response is lost. The app must look it up instead
  // of sending it again.
  beginScenario('lost answers', { path: '/spot/api/finance/do_withdraw_v3' });
  await button(page, '确认').tap();
  await verifyUser(phone);
  await visibleText(page, '提币详情').waitFor();
  exchange.clock.advance(60_000);
  await visibleText(page, '提币成功').waitFor();
  await visibleText(page, /^[0-9a-f]{8}/).waitFor();
  expect(usdtBalances(phone, EMAIL)).toEqual(['12449.25', '0']);

  await button(page, '再提一笔').tap();
  await waitForForm(page);
  await page.getByRole('tab', { name: '站内转账' }).tap();
  await button(page, '邮箱').tap();
  await page.getByPlaceholder('请输入邮箱').fill('second@tembix.test');
  await visibleText(page, 'Second').waitFor();
  await amountField(page).fill('20.05');
  await button(page, '提币').last().tap();
  await button(page, '确认').tap();
  await verifyUser(phone);
  await visibleText(page, '提币成功').waitFor();
  expect(usdtBalances(phone, EMAIL)).toEqual(['12429.2', '0']);
  expect(usdtBalances(phone, 'second@tembix.test')).toEqual(['12520.55', '0']);
});

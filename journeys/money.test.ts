import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { Decimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { giveFunds } from '../sandbox/features/assets/accounts';
import { futuresAccountOf } from '../sandbox/features/futures/FuturesAccount';
import { profileOf } from '../sandbox/features/session';
import { accountFromOptions } from '../sandbox/scenarios/accountFromOptions';
import { balanceAfterOrders } from './support/balanceAfterOrders';
import { openPhone } from './support/openPhone';
import { button, settle, tab, visibleText, waitForText } from './support/pageElements';
import { signIn } from './support/signIn';

const EMAIL = 'new@tembix.test';

const field = (page: Page, name: string) =>
  page.getByRole('textbox', { name }).locator('visible=true').first();

const openMainTab = (page: Page, name: string) =>
  page.getByRole('navigation').getByRole('button', { name, exact: true }).tap();

/** Checks the amounts on the home page, asset overview, spot account and coin page. */
async function expectBalancesOnAllPages(
  page: Page,
  total: Decimal,
  spot: Decimal,
  frozen = '0.00',
) {
  await openMainTab(page, '首页');
  await waitForText(page, formatDecimal(total, 2));
  await openMainTab(page, '资产');
  await tab(page, '总览').tap();
  await waitForText(page, `≈ $${formatDecimal(total, 2)}`);
  await tab(page, '现货').tap();
  await waitForText(page, `≈ $${formatDecimal(spot, 2)}`);
  await page.getByRole('button', { name: /^USDT.*Tether/ }).tap();
  await waitForText(page, `≈ $${formatDecimal(spot, 2)}`);
  await visibleText(page, '不可用')
    .locator('xpath=../..')
    .getByText(frozen, { exact: true })
    .waitFor();
  await page.goBack();
}

test('shows the same balance on all pages after orders, transfers and a futures trade', async () => {
  const phone = await openPhone('/login', { scenario: 'new user' });
  const { page, exchange } = phone;
  const account = accountFromOptions(exchange, { email: EMAIL });
  const futuresAccount = futuresAccountOf(exchange, account);
  profileOf(exchange, account).openContract = 1;
  futuresAccount.isOpened = true;
  giveFunds(exchange, { email: EMAIL, coin: 'USDT', amount: '10000' });
  await signIn(phone, EMAIL);
  const deposited = new Decimal(10_000);

  await openMainTab(page, '现货');
  await field(page, '价格').fill('40000');
  await field(page, '数量').fill('0.05');
  await button(page, '买入 BTC').tap();
  await waitForText(page, '8,000.00 USDT');
  await expectBalancesOnAllPages(page, deposited, deposited, '2,000.00');
  await openMainTab(page, '现货');
  await button(page, '撤单').tap();
  await waitForText(page, '10,000.00 USDT');

  await openMainTab(page, '资产');
  await tab(page, '总览').tap();
  await settle(page);
  await button(page, '划转').locator('visible=true').first().tap();
  await field(page, '数量').fill('500.123456');
  await button(page, '确认').tap();
  await waitForText(page, '9,499.876544 USDT');
  await settle(page);
  await page.goBack();
  await expectBalancesOnAllPages(page, deposited, deposited.minus('500.123456'));

  await openMainTab(page, '合约');
  await button(page, '限价委托').tap();
  await button(page, '市价单').tap();
  await field(page, '成本价值').fill('100');
  await page.getByRole('button', { name: /^买入做多/ }).tap();
  await button(page, '确认开仓').tap();
  await tab(page, '仓位 (1)').waitFor();
  await button(page, '一键平仓').tap();
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).tap();
  await tab(page, '仓位 (0)').waitFor();
  const total = balanceAfterOrders(futuresAccount, deposited);
  await expectBalancesOnAllPages(page, total, deposited.minus('500.123456'));

  await page.goto('/dwTransferScreen?fromAccount=future&toAccount=spot&coin=USDT');
  await button(page, '全部').tap();
  await button(page, '确认').tap();
  await waitForText(page, '划转成功');
  await page.goto('/assetsTransaction?type=spot');
  const amounts = page.getByText(/^[+-][\d,]+\.\d+$/).locator('visible=true');
  await expect.poll(() => amounts.count()).toBe(3);
  const sum = (await amounts.allInnerTexts())
    .map((text) => text.replace(/[+,]/g, ''))
    .reduce((total, amount) => total.plus(amount), new Decimal(0));
  const balance = exchange.ledger.balanceOf({ account, wallet: 'spot', coin: 'USDT' });
  expect([sum, balance.frozen].map(String)).toEqual([String(balance.free), '0']);
  expect(total.minus(balance.free).lt('0.000001')).toBe(true);
});

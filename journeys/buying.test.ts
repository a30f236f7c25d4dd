import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { totalOf } from '../sandbox/ledger/Ledger';
import { accountIn } from '../sandbox/scenarios/accountIn';
import { openPhone, type Phone } from './support/openPhone';
import { button, isAt, settle, shown, tab } from './support/shown';
import { signIn } from './support/signIn';

const usdtOf = ({ exchange }: Phone) =>
  totalOf(
    exchange.ledger.of({ account: accountIn(exchange, {}), wallet: 'spot', coin: 'USDT' }),
  ).toString();

/** From the purchase page to the provider's, which stands in a tab of its own. */
async function orderFor100Dollars(page: Page): Promise<Page> {
  await button(page, '下一步').tap();
  await shown(page, '单笔限额: 10.00 - 1,000.00 USD').waitFor();
  await page.getByRole('textbox', { name: '支付' }).fill('100');
  await button(page, '下一步').tap();
  await shown(page, '95.404595 USDT').waitFor();
  expect(await button(page, '去支付').isDisabled()).toBe(true);
  await page.getByRole('checkbox').check();
  await button(page, '去支付').tap();
  await button(page, '确认').tap();
  const opened = page.context().waitForEvent('page');
  await button(page, '在浏览器中打开').tap();
  return opened;
}

test('coins are bought for money, and arrive to the last digit; what is not paid takes nothing', async () => {
  const phone = await openPhone('/login');
  const { page, exchange } = phone;
  await signIn(phone);
  await shown(page, '第三方买币').tap();
  await isAt(page, '/buyCryptoScreen');

  const unpaid = await orderFor100Dollars(page);
  await unpaid.getByText('Back to the exchange').tap();
  await unpaid.waitForURL((url) => url.pathname === '/credit-card');
  await page.bringToFront();
  await button(page, '返回').tap();
  await settle(page);

  const provider = await orderFor100Dollars(page);
  await provider.getByText('100 USD buy 95.309381 USDT').waitFor();
  await provider.getByText('Pay 100 USD').tap();
  await provider.waitForURL((url) => url.pathname === '/credit-card');
  await page.bringToFront();
  await button(page, '查看订单').tap();
  await shown(page, '已支付，发币中').waitFor();
  await shown(page, '待支付').waitFor();
  expect(usdtOf(phone)).toBe('12500.5');

  // Twenty confirmations come, one a second; half an hour later the other order has lapsed.
  exchange.clock.moveOn(31 * 60_000);
  await shown(page, '暂无数据').waitFor();
  expect(usdtOf(phone)).toBe('12595.809381');
  await tab(page, '已完成').tap();
  await shown(page, '95.309381 USDT').waitFor();
  await shown(page, '显示已撤单').tap();
  await shown(page, '已取消').waitFor();
  expect(usdtOf(phone)).toBe('12595.809381');
});

/*
 * Trades futures through the page and compares the results with the futures account that the
 * sandbox keeps. One test opens an account and follows its money through a cancelled order and a
 * position closed in two steps. The others cover what can go wrong around an order: repeated taps,
 * a lost response, refusals, settings changed on a second device, and a stream that has stopped.
 * The screen is awaited first in most steps, and the sandbox's orders and balances then confirm
 * what it shows.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { Decimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import type { Exchange } from '../sandbox/Exchange';
import { giveFunds } from '../sandbox/features/assets/accounts';
import { futuresAccountOf } from '../sandbox/features/futures/FuturesAccount';
import { accountFromOptions } from '../sandbox/scenarios/accountFromOptions';
import { balanceAfterOrders } from './support/balanceAfterOrders';
import { openPhone } from './support/openPhone';
import {
  button,
  dialog,
  mainTab,
  settle,
  tab,
  visibleText,
  waitForText,
} from './support/pageElements';
import { NEW_USER_EMAIL, register } from './support/register';
import { signIn } from './support/signIn';

const DEMO_EMAIL = 'demo@tembix.test';

/**
 * Takes the first match, because a name or pattern can fit more than one field.
 */
const field = (page: Page, name: string | RegExp) => page.getByRole('textbox', { name }).first();

const findFuturesAccount = (exchange: Exchange, email: string) =>
  futuresAccountOf(exchange, accountFromOptions(exchange, { email }));

/** Finds an order button by the start of its label. The size of the order follows. */
const orderButton = (page: Page, name: string) =>
  page.getByRole('button', { name: RegExp(`^${name}`) });

/** Taps the order button, and confirms the order in the sheet. */
async function order(page: Page, name: string, confirm: string) {
  // Needs the confirmation sheet to be on. With the stored setting that turns it off, there would
  // be no button to confirm.
  await orderButton(page, name).tap();
  await button(page, confirm).tap();
  await page.getByText('下单成功').waitFor();
  await settle(page);
}

const availableText = (amount: Decimal) => `${formatDecimal(amount, 4)} USDT`;

test('lets a new user open a futures account, cancel an order, and close a position in two steps', async () => {
  const { page, exchange } = await openPhone('/login');
  await register(page, exchange);
  await mainTab(page, '合约').tap();
  await orderButton(page, '买入做多').tap();
  await dialog(page, '合约交易风险确认书')
    .getByRole('button', { name: /确认并开通/ })
    .tap();
  await tab(page, '仓位 (0)').waitFor();
  giveFunds(exchange, { email: NEW_USER_EMAIL, coin: 'USDT', amount: '1000', account: 'contract' });
  // The stream doesn't report gifted funds, but the app also reloads the balance every few seconds.
  await visibleText(page, '1,000.0000 USDT').waitFor({ timeout: 40_000 });

  await field(page, /价格/).fill('50000');
  await field(page, '成本价值').fill('100');
  await orderButton(page, '买入做多').tap();
  await dialog(page, '确认下单').getByText('50,000.00 USDT').waitFor();
  // The cost is the margin, not the size: 100 USDT at 20X buys 2000 USDT, and 2000 / 50000 = 0.04
  // BTC.
  await dialog(page, '确认下单').getByText('0.0400 BTC').waitFor();
  await button(page, '确认开仓').tap();
  await settle(page);
  await tab(page, '当前委托 (1)').tap();
  await settle(page);
  // The open order holds back its cost of 100. Cancelling it has to bring back the full 1,000.
  await waitForText(page, '900.0000 USDT');
  await button(page, '撤单').tap();
  await tab(page, '当前委托 (0)').waitFor();
  await waitForText(page, '1,000.0000 USDT');

  // BBO must also work in the scenario "sparse answers", which leaves out the price steps of the
  // order book.
  await button(page, 'BBO').tap();
  await field(page, '成本价值').fill('100');
  await orderButton(page, '买入做多').getByText(/≈ \d/).waitFor();
  // Turns BBO off again, so that the order type can be chosen next.
  await button(page, 'BBO').tap();

  await button(page, '限价委托').tap();
  await button(page, '市价单').tap();
  await field(page, '成本价值').fill('100');
  await order(page, '买入做多', '确认开仓');
  await tab(page, '仓位 (1)').waitFor();

  const futuresAccount = findFuturesAccount(exchange, NEW_USER_EMAIL);
  // Adds up the positions at each call, so it can be polled while an order is being filled.
  const openContracts = () =>
    futuresAccount.positions.reduce((sum, { contracts }) => sum + contracts.toNumber(), 0);
  const bought = openContracts();
  expect(bought).toBeGreaterThan(0);
  await tab(page, '平仓').tap();
  await page.getByRole('slider').first().fill('50');
  await order(page, '卖出平多', '确认');
  // Half of an odd number is rounded down. With 7 contracts, 3 are closed and 4 stay open.
  await expect.poll(openContracts).toBe(bought - Math.floor(bought / 2));
  await page.getByRole('slider').first().fill('100');
  await order(page, '卖出平多', '确认');
  await tab(page, '仓位 (0)').waitFor();

  // One order opened the position and two closed it. The cancelled order was never filled, so the
  // filter leaves it out.
  expect(futuresAccount.orders.filter(({ filled }) => filled.gt(0))).toHaveLength(3);
  // Works out the expected balance from the orders and the starting 1000. The screen is compared
  // at four decimals, the ledger at full precision.
  const balance = balanceAfterOrders(futuresAccount, new Decimal(1000));
  await waitForText(page, availableText(balance));
  const walletCoin = { account: futuresAccount.account, wallet: 'futures', coin: 'USDT' } as const;
  expect(exchange.ledger.balanceOf(walletCoin).free.toString()).toBe(balance.toString());
});

test('sends one order for several quick taps, finds it when the response is lost, and shows why an order is refused', async () => {
  const phone = await openPhone('/login', {
    stored: {
      kFuturesLimitOrderConfirmIsOn__u_10000001: 'false',
      // The user enters order sizes in coins.
      kFuturesOrderUnit__u_10000001: '2',
    },
  });
  await signIn(phone);
  const { page, exchange, beginScenario } = phone;
  const futuresAccount = findFuturesAccount(exchange, DEMO_EMAIL);
  await mainTab(page, '合约').tap();
  await waitForText(page, '3,000.0000 USDT');
  await field(page, /价格/).fill('50000');
  await field(page, '数量').fill('0.01');
  // Begins before the taps, so that the response to the very first order is lost.
  beginScenario('lost answers', { path: '/futures/api/order/order_create' });
  const buy = orderButton(page, '买入做多');
  // Clicks three times in one go inside the page. Separate taps from the test would leave the app
  // time to react in between.
  await buy.evaluate((element: HTMLElement) => {
    for (let tap = 0; tap < 3; tap++) element.click();
  });
  await page.getByText('下单成功').waitFor();
  await tab(page, '当前委托 (1)').waitFor();
  // The success message alone could hide a duplicate, so the sandbox's own list is counted.
  expect(futuresAccount.orders).toHaveLength(1);

  beginScenario('default');
  await settle(page);
  // 9 BTC at 50000 are worth 450,000 USDT. Even at 20X, that needs 22,500, far more than the 3,000
  // in the account.
  await field(page, '数量').fill('9');
  await buy.tap();
  await page.getByText(/可用资产不足/).waitFor();
  // At a price of 1, the same size costs only a few USDT, so the funds suffice and the price
  // itself is the reason for the refusal.
  await field(page, /价格/).fill('1');
  await buy.tap();
  await page.getByText('委托价格偏离市场价过大').waitFor();
  // Neither refused order may be added to the one from before.
  expect(futuresAccount.orders).toHaveLength(1);
});

test('shows changes from another device immediately, and updates orders without the stream', async () => {
  const phone = await openPhone('/login');
  await signIn(phone);
  const { page, beginScenario } = phone;
  await mainTab(page, '合约').tap();
  // The first phone must show the old leverage before the second changes it, or the update itself
  // wouldn't be seen.
  await button(page, '调整杠杆 20X 20X').waitFor();
  const other = await phone.openAnother('/login');
  await signIn(other);
  await button(other.page, '合约').tap();
  await button(other.page, '调整杠杆 20X 20X').tap();
  await button(other.page, '增加').first().tap();
  await button(other.page, '确认').tap();
  await button(page, '调整杠杆 21X 21X').waitFor();

  // An order must only be sent with the settings that the user has seen.
  await field(page, /价格/).fill('50000');
  await field(page, '成本价值').fill('100');
  await orderButton(page, '买入做多').tap();
  await dialog(page, '确认下单').waitFor();
  // Changes the leverage from 21X to 22X while the first phone's confirmation sheet is still open.
  await button(other.page, '调整杠杆 21X 21X').tap();
  await button(other.page, '增加').first().tap();
  await button(other.page, '确认').tap();
  // The new setting must have arrived before the order is confirmed. The open sheet is in front of
  // this button, so the wait only asks for it to be in the page.
  await page.getByLabel('调整杠杆 22X 22X').waitFor({ state: 'attached' });
  await button(page, '确认开仓').tap();
  await page.getByText('合约设置已变更，请确认后重新下单').waitFor();
  await tab(page, '当前委托 (0)').waitFor();

  // The gap outlasts the rest of the test, so the stream can't be what brings the other phone's
  // order to this one.
  beginScenario('stream gap', { seconds: 600 });
  await field(other.page, /价格/).fill('50000');
  await field(other.page, '成本价值').fill('100');
  await order(other.page, '买入做多', '确认开仓');
  await tab(page, '当前委托 (1)').waitFor();
});

import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { formatDecimal } from '@/lib/numbers';
import type { Exchange } from '../sandbox/Exchange';
import { giveFunds } from '../sandbox/features/assets/accounts';
import { spotOrdersOf } from '../sandbox/features/spot/SpotOrders';
import { accountFromOptions } from '../sandbox/scenarios/accountFromOptions';
import { openPhone } from './support/openPhone';
import { button, mainTab, waitForText } from './support/pageElements';
import { NEW_USER_EMAIL, register } from './support/register';
import { signIn } from './support/signIn';

const field = (page: Page, name: string) => page.getByRole('textbox', { name }).first();

/** Reads an account's free balances at the exchange, formatted as the page displays them. */
function balancesOf(exchange: Exchange, email: string) {
  const account = accountFromOptions(exchange, { email });
  const freeOf = (coin: string) =>
    exchange.ledger.balanceOf({ account, wallet: 'spot', coin }).free;
  return {
    usdt: () => `${formatDecimal(freeOf('USDT'), 2)} USDT`,
    /** The app shows six decimals if the exchange doesn't send how many the coin has. */
    btc: () => new RegExp(`^${formatDecimal(freeOf('BTC'), 6)}(\\d\\d)? BTC$`),
    freeNumber: (coin: string) => freeOf(coin).toNumber(),
  };
}

const waitForOpenOrders = (page: Page, count: number) =>
  page.getByRole('tab', { name: `当前委托 (${count})` }).waitFor();

test('lets a new user buy, sell half, cancel an order, and find all of it in the records', async () => {
  const { page, exchange } = await openPhone('/login');
  await register(page, exchange);
  giveFunds(exchange, { email: NEW_USER_EMAIL, coin: 'USDT', amount: '10000' });
  const balances = balancesOf(exchange, NEW_USER_EMAIL);
  await mainTab(page, '现货').tap();
  await waitForText(page, '10,000.00 USDT');

  await button(page, '市价').tap();
  await field(page, '金额').fill('1000');
  await button(page, '买入 BTC').tap();
  await page.getByText('下单成功').waitFor();
  await waitForText(page, balances.usdt());

  await button(page, '卖出').tap();
  await waitForText(page, balances.btc());
  const bought = balances.freeNumber('BTC');
  await page.getByRole('slider').fill('50');
  await button(page, '卖出 BTC').tap();
  await expect.poll(() => balances.freeNumber('BTC') / bought).toBeCloseTo(0.5, 2);
  await waitForText(page, balances.btc());

  await button(page, '买入').first().tap();
  await button(page, '市价').tap();
  const beforeOrder = balances.usdt();
  await field(page, '价格').fill('40000');
  await field(page, '数量').fill('0.05');
  expect(await field(page, '金额').inputValue()).toBe('2000.00');
  await button(page, '买入 BTC').tap();
  await waitForOpenOrders(page, 1);
  await waitForText(page, balances.usdt());
  expect(balances.usdt()).not.toBe(beforeOrder);
  await button(page, '撤单').tap();
  await waitForOpenOrders(page, 0);
  await waitForText(page, beforeOrder);

  await button(page, '委托记录').tap();
  await page.getByRole('tab', { name: '历史委托' }).tap();
  await page.getByText('已撤销').waitFor();
  expect(await page.getByText('完全成交').count()).toBe(2);
  await page.getByRole('tab', { name: '历史成交' }).tap();
  await page.getByText('手续费 (BTC)').first().waitFor();
  await page.getByText('手续费 (USDT)').first().waitFor();
});

test('sends one order for several quick taps on a slow network, and shows why an order is refused', async () => {
  const phone = await openPhone('/login');
  await signIn(phone);
  const { page, exchange, beginScenario } = phone;
  const orders = () => spotOrdersOf(exchange).ordersOf('10000001').length;
  await page.waitForURL((url) => url.pathname === '/main');
  await mainTab(page, '现货').tap();
  await waitForText(page, balancesOf(exchange, 'demo@tembix.test').usdt());
  beginScenario('slow network', { milliseconds: 1500 });
  await field(page, '价格').fill('50000');
  await field(page, '数量').fill('0.01');
  const buy = button(page, '买入 BTC');
  for (let tap = 0; tap < 3; tap++) await buy.tap({ force: true });
  await page.getByText('下单成功').waitFor();
  await waitForOpenOrders(page, 1);
  expect(orders()).toBe(1);

  beginScenario('default');
  await field(page, '价格').fill('1');
  await field(page, '数量').fill('5');
  await buy.tap();
  await page.getByText('委托价格偏离市场价过大').waitFor();
  expect(orders()).toBe(1);
  expect(await field(page, '数量').inputValue()).toBe('5');
});

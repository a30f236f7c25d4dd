import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { formatDecimal } from '@/lib/numbers';
import type { Exchange } from '../sandbox/Exchange';
import { giveFunds } from '../sandbox/features/assets/accounts';
import { spotOrdersOf } from '../sandbox/features/spot/SpotOrders';
import { accountIn } from '../sandbox/scenarios/accountIn';
import { openPhone } from './support/openPhone';
import { NEWCOMER, register } from './support/register';
import { button, isShown, mainTab } from './support/shown';
import { signIn } from './support/signIn';

const field = (page: Page, name: string) => page.getByRole('textbox', { name }).first();

/** What the exchange has for an account, as the page writes it. */
function balancesOf(exchange: Exchange, email: string) {
  const account = accountIn(exchange, { email });
  const freeOf = (coin: string) => exchange.ledger.of({ account, wallet: 'spot', coin }).free;
  return {
    usdt: () => `${formatDecimal(freeOf('USDT'), 2)} USDT`,
    /** Where the exchange doesn't say how many decimals it has, six are shown. */
    btc: () => new RegExp(`^${formatDecimal(freeOf('BTC'), 6)}(\\d\\d)? BTC$`),
    freeNumber: (coin: string) => freeOf(coin).toNumber(),
  };
}

const openOrders = (page: Page, count: number) =>
  page.getByRole('tab', { name: `当前委托 (${count})` }).waitFor();

test('a newcomer buys, sells half of it, takes an order back and finds all in the records', async () => {
  const { page, exchange } = await openPhone('/login');
  await register(page, exchange);
  giveFunds(exchange, { email: NEWCOMER, coin: 'USDT', amount: '10000' });
  const balances = balancesOf(exchange, NEWCOMER);
  await mainTab(page, '现货').tap();
  await isShown(page, '10,000.00 USDT');

  await button(page, '市价').tap();
  await field(page, '金额').fill('1000');
  await button(page, '买入 BTC').tap();
  await page.getByText('下单成功').waitFor();
  await isShown(page, balances.usdt());

  await button(page, '卖出').tap();
  await isShown(page, balances.btc());
  const bought = balances.freeNumber('BTC');
  await page.getByRole('slider').fill('50');
  await button(page, '卖出 BTC').tap();
  await expect.poll(() => balances.freeNumber('BTC') / bought).toBeCloseTo(0.5, 2);
  await isShown(page, balances.btc());

  await button(page, '买入').first().tap();
  await button(page, '市价').tap();
  const beforeOrder = balances.usdt();
  await field(page, '价格').fill('40000');
  await field(page, '数量').fill('0.05');
  expect(await field(page, '金额').inputValue()).toBe('2000.00');
  await button(page, '买入 BTC').tap();
  await openOrders(page, 1);
  await isShown(page, balances.usdt());
  expect(balances.usdt()).not.toBe(beforeOrder);
  await button(page, '撤单').tap();
  await openOrders(page, 0);
  await isShown(page, beforeOrder);

  await button(page, '委托记录').tap();
  await page.getByRole('tab', { name: '历史委托' }).tap();
  await page.getByText('已撤销').waitFor();
  expect(await page.getByText('完全成交').count()).toBe(2);
  await page.getByRole('tab', { name: '历史成交' }).tap();
  await page.getByText('手续费 (BTC)').first().waitFor();
  await page.getByText('手续费 (USDT)').first().waitFor();
});

test('hurried taps on a slow network are one order, and a refusal says why', async () => {
  const phone = await openPhone('/login');
  await signIn(phone);
  const { page, exchange, begin } = phone;
  const orders = () => spotOrdersOf(exchange).ordersOf('10000001').length;
  await page.waitForURL((url) => url.pathname === '/main');
  await mainTab(page, '现货').tap();
  await isShown(page, balancesOf(exchange, 'demo@tembix.test').usdt());
  begin('slow network', { milliseconds: 1500 });
  await field(page, '价格').fill('50000');
  await field(page, '数量').fill('0.01');
  const buy = button(page, '买入 BTC');
  for (let tap = 0; tap < 3; tap++) await buy.tap({ force: true });
  await page.getByText('下单成功').waitFor();
  await openOrders(page, 1);
  expect(orders()).toBe(1);

  begin('default');
  await field(page, '价格').fill('1');
  await field(page, '数量').fill('5');
  await buy.tap();
  await page.getByText('委托价格偏离市场价过大').waitFor();
  expect(orders()).toBe(1);
  expect(await field(page, '数量').inputValue()).toBe('5');
});

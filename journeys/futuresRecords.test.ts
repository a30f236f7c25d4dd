/*
 * Drives the futures screens in a browser and compares what they show with the simulated exchange
 * behind them. Each test begins its scenario before it signs in, works through the page like a
 * user, and waits for texts to appear because the page updates asynchronously. Where the page
 * alone can't prove a result, the test reads the account's orders or bonus straight from the
 * exchange. Some tests also act behind the page's back: they change an order, hold back a reply or
 * shorten a bonus's life.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { bonusesOf } from '../sandbox/features/futures/bonus/Bonus';
import { futuresAccountOf } from '../sandbox/features/futures/FuturesAccount';
import { changeOrder } from '../sandbox/features/futures/orders/changeOrder';
import { accountFromOptions } from '../sandbox/scenarios/accountFromOptions';
import { openPhone, type Phone } from './support/openPhone';
import { button, dialog, mainTab, tab } from './support/pageElements';
import { signIn } from './support/signIn';

/** Setting that lets the demo user enter order sizes in coins. */
const SIZE_IN_COINS = { kFuturesOrderUnit__u_10000001: '2' };

/**
 * A string matches any part of the accessible name, so "数量" also finds a box with a longer label
 * around it. If several boxes match, the first in document order is used.
 */
const field = (page: Page, name: string | RegExp) => page.getByRole('textbox', { name }).first();
/** Unlike `waitForText` in `pageElements.ts`, also finds a part of a text. */
const waitForText = (page: Page, text: string | RegExp) =>
  page.getByText(text).locator('visible=true').first().waitFor();

/**
 * The empty options name no user. The checks rely on getting the same account that `signIn` uses
 * when it is called without a user.
 */
function demoAccountOf({ exchange }: Phone) {
  const account = accountFromOptions(exchange, {});
  return {
    futuresAccount: futuresAccountOf(exchange, account),
    bonuses: bonusesOf(exchange, account),
  };
}

/** Signs in a user with a trading bonus of 50 USDT besides their own 3,000 USDT. */
async function openPhoneWithBonus(): Promise<Phone> {
  const phone = await openPhone('/login', { stored: SIZE_IN_COINS });
  // The scenario comes before the sign-in, so the bonus already exists when the user's pages first
  // load.
  phone.beginScenario('super trial funds', { amount: '50' });
  await signIn(phone);
  return phone;
}

/** Changes price and size of the open order, as another phone of the same user would. */
function changeOrderElsewhere(phone: Phone, change: object) {
  // The change goes straight to the exchange, so the page has to learn of it from there. The order
  // must be the first open one and belong to contract 1. Fields in `change` are spread last and
  // would replace these two.
  const { futuresAccount } = demoAccountOf(phone);
  const body = { contractId: 1, orderId: futuresAccount.openOrders()[0]?.id, ...change };
  // The cast turns off type checking for this partial request, so a field that `changeOrder` needs
  // but doesn't get shows up only when the test runs.
  changeOrder({ exchange: phone.exchange, account: futuresAccount.account, body } as never);
}

test('pays part of an order from a bonus, and lets the user change, cancel and find the order', async () => {
  const phone = await openPhoneWithBonus();
  const { page } = phone;
  const { futuresAccount, bonuses } = demoAccountOf(phone);
  await mainTab(page, '合约').tap();
  // The user's own 3,000 USDT and the bonus of 50 USDT are shown as one balance.
  await waitForText(page, '3,050.0000 USDT');
  await field(page, /价格/).fill('50000');
  // The order is worth 0.02 × 50,000 = 1,000 USDT. The summary must split its cost evenly, and the
  // stored order must repeat that split as a bonus share of 0.5.
  await field(page, '数量').fill('0.02');
  await page.getByRole('button', { name: /^买入做多/ }).tap();
  const summary = dialog(page, '确认下单');
  await summary.getByText('25.0000 USDT').first().waitFor();
  await summary.getByText('50.0% + 50.0%').waitFor();
  await button(page, '确认开仓').tap();
  await page.getByText('下单成功').waitFor();
  expect(futuresAccount.openOrders()[0]?.bonusShare?.toString()).toBe('0.5');

  await button(page, '委托记录').tap();
  await tab(page, '当前委托').tap();
  await button(page, '编辑').tap();
  const editDialog = dialog(page, '编辑');
  // Nothing has been edited yet, so there is nothing to confirm.
  await expect(editDialog.getByRole('button', { name: '确认' }).isDisabled()).resolves.toBe(true);
  await field(page, '委托价格').fill('49000');
  // The price typed above isn't saved yet when the order changes elsewhere. The untouched size
  // must follow the exchange, where 100 contracts are 0.01 coins, but the typed 49000 must survive
  // the new price of 50500.
  changeOrderElsewhere(phone, { price: '50500', volume: '100' });
  await expect.poll(() => field(page, '委托数量').inputValue()).toBe('0.01');
  // Half of the new size of 100 contracts is 50. Moving the slider before the new size has arrived
  // would take half of the old one.
  await editDialog.getByRole('slider').fill('50');
  await editDialog.getByRole('button', { name: '确认' }).tap();
  await waitForText(page, '49,000.00');
  const [order] = futuresAccount.openOrders();
  expect([order?.price?.toString(), order?.contracts.toString()]).toEqual(['49000', '50']);

  await page.getByRole('button', { name: '撤单', exact: true }).tap();
  await waitForText(page, '暂无数据');
  await tab(page, '历史委托').tap();
  await waitForText(page, '限价 · 已取消');
  await tab(page, '赠金').tap();
  await waitForText(page, '取消订单解锁');
  // Cancelling must give the bonus part of the order back, so that none of the bonus counts as
  // used.
  expect(bonuses.bonus?.used.toString()).toBe('0');
});

test('saves a picture of a closed position for sharing', async () => {
  const phone = await openPhone('/login');
  phone.beginScenario('futures history');
  await signIn(phone);
  const { page } = phone;
  await mainTab(page, '合约').tap();
  await button(page, '委托记录').tap();
  await waitForText(page, '全部平仓');
  await button(page, '分享').first().tap();
  const sheet = dialog(page, '分享');
  await sheet.getByText('收益额').tap();
  await sheet
    .getByText(/^[+-][\d.,]+ USDT$/)
    .first()
    .waitFor();
  // Starts listening before the tap, as a download that begins earlier would be missed.
  const saved = page.waitForEvent('download');
  await sheet.getByText('保存图片').tap();
  expect((await saved).suggestedFilename()).toMatch(/^share_position_\d+\.png$/);
  await sheet.waitFor({ state: 'detached' });
});

test("lists a position's fees and funding in the fund flow, and filters them by type", async () => {
  const phone = await openPhone('/login');
  phone.beginScenario('futures history');
  await signIn(phone);
  const { page } = phone;
  await mainTab(page, '合约').tap();
  await tab(page, '资产').tap();
  await button(page, '委托记录').tap();
  await waitForText(page, '平仓手续费');
  await page.getByRole('button', { name: /^类型/ }).tap();
  await page.getByRole('dialog').getByText('资金费用').tap();
  // Polls because the old rows stay until the filter has taken effect. Only visible matches count,
  // so the text may remain in hidden parts of the page.
  await expect.poll(() => page.getByText('平仓手续费').locator('visible=true').count()).toBe(0);
  await waitForText(page, '资金费用');
});

test("sends no order that a trading bonus can't pay for, until the user switches to their own money", async () => {
  const phone = await openPhone('/login', {
    stored: { ...SIZE_IN_COINS, kFuturesLimitOrderConfirmIsOn__u_10000001: 'false' },
  });
  phone.beginScenario('trading bonus', { amount: '50', leverage: '10' });
  await signIn(phone);
  const { page } = phone;
  const { futuresAccount } = demoAccountOf(phone);
  await mainTab(page, '合约').tap();
  await waitForText(page, '50.0000 USDT');
  await field(page, /价格/).fill('50000');
  await field(page, '数量').fill('0.01');
  await page.getByRole('button', { name: /^买入做多/ }).tap();
  await button(page, '确认开仓').tap();
  await waitForText(page, '赠金不支持当前交易对');
  // `orders` is checked rather than `openOrders()`, so an order that was sent and then closed
  // would fail the test too.
  expect(futuresAccount.orders).toHaveLength(0);
  // Price and size aren't entered again: switching to the user's own money must keep the order as
  // it was.
  await button(page, '本金').tap();
  await button(page, '确认开仓').tap();
  await page.getByText('下单成功').waitFor();
  // Matching against an array also checks its length, so exactly one order is open. A share of
  // null means that no bonus pays for it.
  expect(futuresAccount.openOrders()).toMatchObject([{ bonusShare: null }]);
});

test('shows the order summary immediately, and lets the user confirm once the bonus is loaded', async () => {
  const phone = await openPhoneWithBonus();
  const { page } = phone;
  // The empty function gives the variable a value that TypeScript accepts. The promise below
  // replaces it at once, because its callback runs synchronously.
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  // Holds each bonus request until `release` is called. Later requests pass straight away, since
  // the promise stays resolved. The route must be in place before the futures tab opens.
  await page.route('**/get_active_bonus', (route) => released.then(() => route.continue()));
  await mainTab(page, '合约').tap();
  await field(page, '数量').fill('0.001');
  await page.getByRole('button', { name: /^买入做多/ }).tap();
  const confirm = button(page, '确认开仓');
  await confirm.waitFor();
  // Reads the attribute once, without polling: the button must be busy as soon as it appears.
  expect(await confirm.getAttribute('aria-busy')).toBe('true');
  release();
  await dialog(page, '确认下单').getByText('赠金+本金').waitFor();
  await expect.poll(() => confirm.getAttribute('aria-busy')).toBe('false');
});

test("doesn't send an order whose bonus has expired before the user confirms", async () => {
  const phone = await openPhoneWithBonus();
  const { page } = phone;
  const { futuresAccount, bonuses } = demoAccountOf(phone);
  await mainTab(page, '合约').tap();
  await waitForText(page, '3,050.0000 USDT');
  // Four seconds leave time to open the summary while the bonus is still valid, and are short
  // enough to show as 0 minutes.
  if (bonuses.bonus) bonuses.bonus = { ...bonuses.bonus, expiresAt: Date.now() + 4000 };
  await field(page, '数量').fill('0.001');
  await page.getByRole('button', { name: /^买入做多/ }).tap();
  const summary = dialog(page, '确认下单');
  await summary.getByText('0分钟').waitFor();
  // Waits until the exchange has dropped the bonus, while the summary that counts on it is still
  // open. Confirming earlier would send a valid order.
  await expect.poll(() => bonuses.bonus).toBeNull();
  await button(page, '确认开仓').tap();
  await page.getByText('赠金已失效，请确认后重新下单').waitFor();
  expect(futuresAccount.orders).toHaveLength(0);
});

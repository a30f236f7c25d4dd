import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { kill } from 'node:process';
import { setTimeout as wait } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { spotOrdersOf } from '../sandbox/features/spot/SpotOrders';
import { openPhone, type Phone } from './support/openPhone';
import { button, dialog, mainTab, settle, tab, waitForPath } from './support/pageElements';
import { signIn } from './support/signIn';

const CREATE_ORDER_PATH = '/spot/api/order/create';
/** Description of the order in messages to a user who has left the page. */
const ORDER_TEXT = '以 50,000 买入 0.01 BTC（现货、BTCUSDT）';

async function openTrading(profile?: string): Promise<Phone> {
  const phone = await openPhone('/login', profile ? { profile } : {});
  await signIn(phone);
  await waitForPath(phone.page, '/main');
  await button(phone.page, '现货').tap();
  await tab(phone.page, '当前委托 (0)').waitFor();
  return phone;
}

async function enterOrder(page: Page, price: string, quantity: string) {
  await page.getByRole('textbox', { name: '价格' }).fill(price);
  await page.getByRole('textbox', { name: '数量' }).fill(quantity);
}

/** Stops all scripts of the page for a while, like a locked phone. */
async function freeze(page: Page, milliseconds: number) {
  const session = await page.context().browser()?.newBrowserCDPSession();
  const processes = await session?.send('SystemInfo.getProcessInfo');
  const renderers = processes?.processInfo.filter(({ type }) => type === 'renderer') ?? [];
  for (const { id } of renderers) kill(id, 'SIGSTOP');
  await wait(milliseconds);
  for (const { id } of renderers) kill(id, 'SIGCONT');
  expect(renderers.length).toBeGreaterThan(0);
}

const ordersOf = ({ exchange }: Phone) => spotOrdersOf(exchange).ordersOf('10000001');

test('sends no order if the phone was locked right after the tap, and reports that', async () => {
  const phone = await openTrading();
  const { page } = phone;
  await enterOrder(page, '50000', '0.01');
  await button(page, '买入 BTC').tap();
  await freeze(page, 4000);
  await dialog(page, '未提交').waitFor();
  expect(ordersOf(phone)).toHaveLength(0);
  await button(page, '知道了').tap();
  expect(await page.getByRole('textbox', { name: '数量' }).inputValue()).toBe('0.01');
  await button(page, '买入 BTC').tap();
  await page.getByText('下单成功').waitFor();
  expect(ordersOf(phone)).toHaveLength(1);
});

test('finds an order that a slow gateway delivers late, and sends it only once', async () => {
  const phone = await openTrading();
  const { page, beginScenario } = phone;
  beginScenario('slow gateway', { path: CREATE_ORDER_PATH, seconds: 8 });
  await enterOrder(page, '50000', '0.01');
  await button(page, '买入 BTC').tap();
  await page.getByText('网络不稳定，正在确认结果…').waitFor();
  expect(ordersOf(phone)).toHaveLength(0);
  await page.getByText('下单成功').waitFor();
  expect(ordersOf(phone)).toHaveLength(1);
});

test('cancels only one order when the user taps "cancel" several times quickly', async () => {
  const phone = await openTrading();
  const { page } = phone;
  for (const price of ['50000', '50001', '50002']) {
    await enterOrder(page, price, '0.01');
    await button(page, '买入 BTC').tap();
    await expect
      .poll(() => ordersOf(phone).some((order) => String(order.price) === price))
      .toBe(true);
    await page.getByText('下单成功').waitFor();
    await expect.poll(() => page.getByRole('textbox', { name: '数量' }).inputValue()).toBe('');
  }
  await tab(page, '当前委托 (3)').waitFor();
  await settle(page);
  // Runs in the page: sent from here, the taps could be too far apart on a busy machine.
  await button(page, '撤单')
    .first()
    .evaluate(async (cancel) => {
      cancel.scrollIntoView({ block: 'center' });
      const { x, y, width, height } = cancel.getBoundingClientRect();
      for (let tap = 0; tap < 4; tap++) {
        const hit = document.elementFromPoint(x + width / 2, y + height / 2);
        // `detail` is 1 for a click by touch, and 0 for one by keyboard.
        hit?.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, detail: 1 }));
        await new Promise((resolve) => setTimeout(resolve, 100));
      }
    });
  await tab(page, '当前委托 (2)').waitFor();
  await settle(page);
  expect(ordersOf(phone).filter(({ isOpen }) => isOpen)).toHaveLength(2);
});

test("reports the outcome of an order after a reload, and doesn't send it again", async () => {
  const phone = await openTrading();
  const { page, beginScenario } = phone;
  beginScenario('slow gateway', { path: CREATE_ORDER_PATH, seconds: 15 });
  await enterOrder(page, '50000', '0.01');
  await button(page, '买入 BTC').tap();
  await page.getByText('网络不稳定，正在确认结果…').waitFor();
  await page.reload();
  await dialog(page, '下单成功').getByText(ORDER_TEXT).waitFor();
  expect(ordersOf(phone)).toHaveLength(1);
});

test('places one order and reports it once, even if the phone kills the app and the user sends it again', async () => {
  const profile = mkdtempSync(join(tmpdir(), 'phone-'));
  onTestFinished(() => rmSync(profile, { recursive: true, force: true, maxRetries: 5 }));
  const phone = await openTrading(profile);
  phone.beginScenario('slow gateway', { path: CREATE_ORDER_PATH, seconds: 50 });
  await enterOrder(phone.page, '50000', '0.01');
  const requestSent = phone.page.waitForRequest((request) =>
    request.url().includes(CREATE_ORDER_PATH),
  );
  await button(phone.page, '买入 BTC').tap();
  await requestSent;
  const arrivalTime = phone.exchange.now() + 50_000;
  // Wait until the exchange has received the request.
  await settle(phone.page);
  const pageClosed = phone.page.waitForEvent('close');
  const browser = await phone.page.context().newCDPSession(phone.page);
  browser.send('Browser.crash').catch(() => {});
  await pageClosed;

  const { page } = await phone.openAnother('/');
  await mainTab(page, '现货').tap();
  await enterOrder(page, '50000', '0.01');
  await button(page, '买入 BTC').tap({ force: true });
  await settle(page);
  phone.exchange.clock.advance(arrivalTime - phone.exchange.now());
  await dialog(page, '下单成功').getByText(ORDER_TEXT).waitFor();
  await button(page, '稍后').tap();
  expect(ordersOf(phone)).toHaveLength(1);
  await page.reload();
  await settle(page);
  expect(await dialog(page, '下单成功').count()).toBe(0);
});

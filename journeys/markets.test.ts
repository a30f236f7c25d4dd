import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { readForcedResponses } from '../sandbox/http/readForcedResponses';
import { openPhone, type Phone } from './support/openPhone';
import { boxOf, button, dialog, tab } from './support/pageElements';
import { signIn } from './support/signIn';

const row = (page: Page | Locator, symbol: string) =>
  page.getByRole('button', { name: new RegExp(`^${symbol}`) }).last();

const topRow = (page: Page) =>
  page
    .getByRole('listitem')
    .filter({ has: page.getByRole('button') })
    .first();

/** Long-presses the row of BTC/USDT, which is always the first. */
async function longPressTopRow(page: Page) {
  const box = await boxOf(row(page, 'BTC/USDT'));
  const finger = await page.context().newCDPSession(page);
  const touchPoints = [{ x: box.x + box.width / 3, y: box.y + box.height / 2 }];
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
  await dialog(page, 'BTCUSDT').waitFor();
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

async function openMarketsSignedIn(phone: Phone) {
  await signIn(phone);
  await button(phone.page, '行情').tap();
  // Wait for the market page: the home page has BTC/USDT at the top too.
  await tab(phone.page, '加密货币').waitFor();
  await expect.poll(() => topRow(phone.page).textContent()).toContain('BTC/USDT');
}

test('sorts the market list, switches between its tabs, and finds a pair by name', async () => {
  const { page } = await openPhone('/main/1/0');
  await expect.poll(() => topRow(page).textContent()).toContain('BTC/USDT');

  await button(page, '交易对').tap();
  await expect.poll(() => topRow(page).textContent()).toContain('XRP/USDT');
  await button(page, '交易对').tap();
  await expect.poll(() => topRow(page).textContent()).toContain('AAVE');

  await page.getByRole('tab', { name: '新币榜' }).tap();
  await page.getByRole('timer').waitFor();
  await page.getByRole('tab', { name: '传统金融' }).tap();
  await page.getByRole('tab', { name: '指数' }).tap();
  await row(page, 'SPXUSDT').waitFor();

  await page.goto('/main/3/0');
  await page.getByRole('button', { name: 'BTC/USDT' }).first().tap();
  const picker = dialog(page, '选择币种');
  await picker.getByRole('searchbox').fill('doge');
  await row(picker, 'DOGE/USDT').tap();
  await page.getByRole('button', { name: 'DOGE/USDT' }).first().waitFor();
});

test("shows the colour of a favourite on the user's other phone", async () => {
  const phone = await openPhone('/login');
  await openMarketsSignedIn(phone);
  const { page } = phone;
  await longPressTopRow(page);
  await button(page, 'Purple').tap();
  await page.getByText('已添加自选').waitFor();

  const other = await phone.openAnother('/login');
  await openMarketsSignedIn(other);
  await other.page.getByRole('tab', { name: '自选' }).tap();
  await button(other.page, 'Purple').tap();
  await row(other.page, 'BTC/USDT').waitFor();
});

test('removes a favourite again when the exchange refuses to save it', async () => {
  const phone = await openPhone('/login');
  await openMarketsSignedIn(phone);
  const { page, exchange, beginScenario } = phone;
  beginScenario('slow network', { milliseconds: 1500 });
  exchange.conditions.forcedResponses = readForcedResponses([
    { path: '/spot/api/optional/update_symbolV2' },
  ]);
  await longPressTopRow(page);
  await button(page, 'Green').tap();
  const star = row(page, 'BTC/USDT').locator('.lucide-star');
  await star.waitFor();
  await star.waitFor({ state: 'detached' });
});

/*
 * Drives the floating window with live prices next to the main page. The window is a second page
 * in the same browser context, and its content is in a frame, so the helpers return that frame and
 * the tests read names and prices from it. Control goes both ways: the settings page changes what
 * the window lists, and taps in the window navigate the main page. The second test takes the
 * browser's support away and checks what the app shows instead.
 */
import type { Frame, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openPhone, type Phone } from './support/openPhone';
import { button, tab, visibleText, waitForPath, waitForText } from './support/pageElements';

/** Taps, and returns the page inside the floating window that opens. */
async function openWindow(page: Page, tap: () => Promise<void>): Promise<Frame> {
  // Starts listening before the tap. If it came after, the window could open unnoticed and the
  // wait would never end well.
  const opened = page.context().waitForEvent('page');
  await tap();
  const window = await opened;
  // A page counts its main frame too, so two frames mean that the inner one has been attached.
  // It's then at index 1.
  await expect.poll(() => window.frames().length).toBe(2);
  const frame = window.frames()[1] as Frame;
  await frame.locator('.row').first().waitFor();
  return frame;
}

const names = (window: Frame) => window.locator('.name').allInnerTexts();
const firstPrice = (window: Frame) => window.locator('.price').first();

/** Waits until the window has shown at least four different prices. */
async function waitForNewPrices(window: Frame) {
  // The set is new at each call, so prices from before a page change or a gap don't count. A price
  // that returns to an earlier value doesn't count twice either.
  const prices = new Set<string>();
  await expect
    .poll(async () => prices.add(await firstPrice(window).innerText()).size)
    .toBeGreaterThan(3);
}

async function openSettings({ page }: Phone) {
  await page.goto('/settings');
  await page.getByRole('button', { name: '悬浮窗设置' }).tap();
  await waitForPath(page, '/overlayWindowSettings');
}

test('shows the chosen pairs in a floating window, and opens their charts from there', async () => {
  const phone = await openPhone('/main/0/0');
  const { page } = phone;
  await openSettings(phone);
  // A locator searches again at each use, so this one still works after the page has gone to the
  // charts and come back.
  const windowSwitch = page.getByRole('switch', { name: '悬浮窗显示' });
  const window = await openWindow(page, () => windowSwitch.tap());
  expect(await names(window)).toEqual(['BTC/USDT', 'ETH/USDT', 'SOL/USDT']);
  const fontFamily = await window.evaluate(() => getComputedStyle(document.body).fontFamily);
  expect(fontFamily).toMatch(/^"Manrope Variable".*Khmer/);
  await waitForNewPrices(window);

  await button(page, '添加').tap();
  await page.getByRole('searchbox').or(page.getByRole('textbox')).last().fill('xrp');
  await tab(page, '合约').tap();
  // This is the contract. The spot pair is written "XRP / USDT".
  await page.locator('label', { hasText: 'XRPUSDT' }).getByRole('checkbox').check();
  await button(page, '保存').tap();
  await button(page, '置顶 XRPUSDT').tap();
  // The pinned contract moves to the top and pushes SOL/USDT off the three visible rows.
  await expect.poll(() => names(window)).toEqual(['XRPUSDT', 'BTC/USDT', 'ETH/USDT']);
  await waitForNewPrices(window);

  // The next page must show prices too.
  await window.getByRole('button', { name: '下一页' }).click();
  await expect.poll(() => firstPrice(window).innerText()).toMatch(/\d/);

  phone.beginScenario('stream gap', { seconds: 8 });
  // The notice must appear during the gap and disappear after it. New prices then prove that the
  // stream really goes on.
  await window.getByText(/^连接中断/).waitFor({ timeout: 20_000 });
  await window.getByText(/^连接中断/).waitFor({ state: 'detached', timeout: 30_000 });
  await waitForNewPrices(window);

  // Goes back to the first page, which has the rows for XRPUSDT and ETH/USDT.
  await window.getByRole('button', { name: '上一页' }).click();
  await window.getByRole('button', { name: /^XRPUSDT/ }).click();
  await waitForPath(page, '/coinKline/future');
  await page.getByRole('heading', { name: 'XRPUSDT' }).waitFor();
  await window.getByRole('button', { name: /^ETH/ }).click();
  await waitForPath(page, '/coinKline/spot');
  await page.getByRole('heading', { name: 'ETH/USDT' }).waitFor();

  // From a chart, the window opens with a card of the chart's pair instead of the list.
  const card = await openWindow(page, () => button(page, '悬浮窗').tap());
  expect(await names(card)).toEqual(['ETH/USDT']);
  await card.locator('.chart path').first().waitFor();
  await card.getByRole('button', { name: '悬浮窗设置' }).click();
  await waitForPath(page, '/overlayWindowSettings');
  expect(await windowSwitch.isChecked()).toBe(false);

  const reopenedWindow = await openWindow(page, () => windowSwitch.tap());
  expect(await names(reopenedWindow)).toHaveLength(3);
  await windowSwitch.tap();
  // The floating window counts as a page of the context, so one remaining page means that no
  // window is open.
  await expect.poll(() => page.context().pages().length).toBe(1);
  expect(await windowSwitch.isChecked()).toBe(false);
});

test("says in the settings that floating windows aren't supported, and hides their button on charts", async () => {
  const { page } = await openPhone('/main/0/0');
  // Runs before the app's own scripts at each later navigation, so both pages below load without
  // the API.
  await page.addInitScript('delete window.documentPictureInPicture');
  await page.goto('/overlayWindowSettings');
  await waitForText(page, /^此设备不支持悬浮窗/);
  await page.goto('/coinKline/spot?symbol=ETHUSDT');
  // `count()` doesn't wait and would also be 0 on an empty page, so the chart has to be there
  // first.
  await visibleText(page, 'ETH/USDT').or(button(page, '分享')).first().waitFor();
  expect(await button(page, '悬浮窗').count()).toBe(0);
});

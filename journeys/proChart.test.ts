import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openPhone, type Phone } from './support/openPhone';
import { button, dialog, settle } from './support/pageElements';
import { signIn } from './support/signIn';

const CHART_PATH = '/coinKline/spot?symbol=BTCUSDT';
const OTHER_USER = 'second@tembix.test';

/** Opens charts in the pro edition instead of the basic one. */
const PRO_CHART = { klineScreenModeKey: 'false' };

const frame = (page: Page) => page.locator('iframe[title="K线图"]');
const trendLine = (page: Page) => page.getByRole('toolbar', { name: '趋势线' });
const dialogButton = (page: Page, name: string) =>
  page.getByRole('dialog').last().getByRole('button', { name, exact: true });

/** Waits until the pro chart is visible. A cover hides it while it loads. */
async function waitForProChart(page: Page) {
  await frame(page).contentFrame().locator('canvas').first().waitFor();
  await expect.poll(() => page.locator('.edition-cover').count()).toBe(0);
  await settle(page);
}

async function tapChart(page: Page, x: number, y: number) {
  const { x: left = 0, y: top = 0 } = (await frame(page).boundingBox()) ?? {};
  await page.touchscreen.tap(left + x, top + y);
  await page.waitForTimeout(400);
}

const waitForNoSheet = (page: Page) => expect.poll(() => page.getByRole('dialog').count()).toBe(0);

async function choose(page: Page, menu: string, ...entries: readonly string[]) {
  await waitForNoSheet(page);
  await button(page, menu).tap();
  for (const entry of entries) await dialogButton(page, entry).tap();
}

async function closeSheet(page: Page) {
  await dialogButton(page, '关闭').tap();
  await waitForNoSheet(page);
}

async function drawLine(page: Page) {
  await choose(page, '绘图工具', '趋势线');
  await trendLine(page).waitFor();
  await tapChart(page, 60, 120);
  await tapChart(page, 260, 320);
  await button(page, '退出绘图').tap();
}

/**
 * Searches for the trend line by tapping down a column of the chart: drawings are painted on a
 * canvas, and new prices move them up and down.
 */
async function findLine(page: Page): Promise<boolean> {
  await waitForProChart(page);
  for (let y = 120; y <= 320; y += 16) {
    await tapChart(page, 160, y);
    if (!(await trendLine(page).isVisible())) continue;
    await button(page, '退出绘图').tap();
    return true;
  }
  return false;
}

async function openChartAs(phone: Phone, email?: string) {
  await signIn(phone, email);
  // Wait until the session is stored.
  await settle(phone.page);
  await phone.page.goto(CHART_PATH);
}

/** Returns the selected chart type, and whether the MACD indicator is on. */
async function readSettings(page: Page) {
  await choose(page, '设置', 'K线图');
  const type = await dialog(page, 'K线图').getByRole('button', { pressed: true }).textContent();
  await closeSheet(page);
  await choose(page, '常用功能', '技术指标');
  const hasMacd = await dialogButton(page, 'MACD').getAttribute('aria-pressed');
  await closeSheet(page);
  return [type, hasMacd];
}

test("keeps a user's drawings and settings after a trade and a restart, and hides them from other users", async () => {
  const phone = await openPhone('/login');
  const { page } = phone;
  await openChartAs(phone);
  await button(page, '基础版').tap();
  await waitForProChart(page);

  await drawLine(page);

  const days = page.waitForRequest((request) => request.url().includes('scaleType=1day'));
  await choose(page, '15分', '1天');
  await days;
  await choose(page, '1天', '15分');
  await choose(page, '设置', 'K线图', '空心蜡烛图');
  await choose(page, '常用功能', '技术指标', 'MACD');
  await closeSheet(page);

  await button(page, '买入').tap();
  await page.waitForURL((url) => url.pathname.startsWith('/main/'));
  await settle(page);
  await button(page, 'K线图').tap();
  expect(await findLine(page)).toBe(true);
  await page.reload();
  expect(await findLine(page)).toBe(true);
  expect(await readSettings(page)).toEqual(['空心蜡烛图', 'true']);

  await page.goto('/userInfo');
  await button(page, '退出账号').tap();
  await dialogButton(page, '确定退出').tap();
  await page.waitForURL((url) => url.pathname.startsWith('/main'));
  await page.goto('/login');
  await openChartAs(phone, OTHER_USER);
  await button(page, '基础版').tap();
  expect(await findLine(page)).toBe(false);
  expect(await readSettings(page)).toEqual(['蜡烛图', 'false']);
});

test("keeps the drawings of a user who isn't signed in until they confirm a reset", async () => {
  const { page } = await openPhone(CHART_PATH, { stored: PRO_CHART });
  await waitForProChart(page);
  await drawLine(page);
  await choose(page, '常用功能', '重置图表', '取消');
  expect(await findLine(page)).toBe(true);
  await choose(page, '常用功能', '重置图表', '确认');
  await waitForNoSheet(page);
  expect(await findLine(page)).toBe(false);
});

test("shows an error when the chart's page can't be loaded, and loads it on the next try", async () => {
  const { page } = await openPhone('/main', { stored: PRO_CHART });
  let isBlocked = true;
  await page.route('**/chart.html', (route) => (isBlocked ? route.abort() : route.continue()));
  await page.goto(CHART_PATH);
  await page.getByText('构建失败').waitFor();
  isBlocked = false;
  await button(page, '重新加载').tap();
  await waitForProChart(page);
});

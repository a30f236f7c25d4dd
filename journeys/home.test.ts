/*
 * Checks the home page and what it leads to: coin launches, shortcuts, suggested pairs and the
 * search. Tests that need special data set it up before the page asks for it, either with a
 * scenario of the simulated exchange or by answering a request in its place. They then judge the
 * result by what the user sees and by the path the app moves to. Signing in is left out where the
 * feature works without a user.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { inventCoins } from '../sandbox/markets/inventCoins';
import { openPhone } from './support/openPhone';
import { button, dialog, firstPrice, settle, waitForPath } from './support/pageElements';
import { signIn } from './support/signIn';

/**
 * Needs a digit on both sides of a point, so "1.5" matches but "12" doesn't. This tells a loaded
 * price from a text without decimals.
 */
const PRICE = /\d\.\d/;

/** Card of a coin, with its price or a countdown to its launch. */
const card = (page: Page, name: string) =>
  page.getByRole('listitem').filter({ hasText: `${name}/USDT` });

test("counts down to a coin's launch on the home page, then shows its price and opens its chart", async () => {
  // The test relies on `inventCoins` giving the coin the same name here as in the scenario below.
  // The default covers an empty list, which the type allows.
  const [{ name } = { name: '' }] = inventCoins(1);
  // Starts on another page, so that the launch is already scheduled when the home page first
  // loads.
  const { page, beginScenario } = await openPhone('/settings');
  beginScenario('coin launch', { seconds: 12 });
  await page.goto('/');
  await firstPrice(page).waitFor();
  const upcomingCoin = card(page, name);
  await upcomingCoin.getByRole('timer').waitFor();
  // The launch is 12 seconds after the scenario began, so 20 seconds leave some room for a slow
  // page.
  await upcomingCoin.getByRole('timer').waitFor({ state: 'detached', timeout: 20_000 });
  await upcomingCoin.getByText(PRICE).first().waitFor();
  await upcomingCoin.getByRole('button').tap();
  await waitForPath(page, '/coinKline/spot');
  expect(page.url()).toContain(`symbol=${name}USDT`);
});

test("shows a message instead of a chart for a coin that the exchange doesn't list", async () => {
  const { page } = await openPhone('/settings');
  const unlistedCoin = { base: 'GHOST', quote: 'USDT', openTime: '2026-01-01', isLaunched: true };
  // The reply is made up in the browser, so the exchange itself knows nothing of this coin. The
  // route must exist before the home page loads its list.
  await page.route('**/common/banner-list', (route) =>
    route.fulfill({ json: { code: '0', msg: '', succ: true, data: [unlistedCoin] } }),
  );
  await page.goto('/');
  await card(page, 'GHOST').getByRole('button').tap();
  await page.getByText('GHOSTUSDT 当前无法交易').waitFor();
  expect(page.url()).not.toContain('coinKline');
});

test("saves the user's shortcuts, and keeps their arrangement when saving fails", async () => {
  const phone = await openPhone('/login');
  const { page } = phone;
  await signIn(phone);
  await waitForPath(page, '/main');
  await page.getByText('总资产估值 · USDT').waitFor();
  await button(page, '更多').tap();
  await button(page, '编辑').tap();
  await button(page, '移除提现').tap();
  await button(page, '添加邀请好友').tap();

  const saveUrl = '**/app_kingkong/user';
  // Only saving fails. Other requests go through, so the page can still load the shortcuts. A
  // made-up reply doesn't pass through the server, so it has to carry the header that lets a page
  // from another origin read it.
  await page.route(saveUrl, (route) =>
    route.request().method() === 'POST'
      ? route.fulfill({
          headers: { 'access-control-allow-origin': '*' },
          json: { code: '1', msg: '', succ: false, data: null },
        })
      : route.continue(),
  );
  await button(page, '完成').tap();
  await page.getByText('网络异常, 请稍后重试!').waitFor();
  await page.unroute(saveUrl);
  // The added shortcut can still be removed, which shows that the failed save hasn't undone the
  // edit. The second save then works without editing again.
  await button(page, '移除邀请好友').waitFor();
  await settle(page);
  await button(page, '完成').tap();
  await waitForPath(page, '/quickEntry');
  await page.goBack();
  // Waits for the editor to go, as its buttons could otherwise be taken for shortcuts on the home
  // page.
  await button(page, '编辑').waitFor({ state: 'detached' });
  const shortcuts = page.getByRole('main').getByRole('button');
  // Waits for the added shortcut first, because `count()` below doesn't wait and would also find
  // nothing on a page that is still loading.
  await shortcuts.filter({ hasText: /^邀请好友$/ }).waitFor();
  expect(await shortcuts.filter({ hasText: /^提现$/ }).count()).toBe(0);
});

test('suggests ten pairs with price charts to a user without favourites', async () => {
  const phone = await openPhone('/login');
  const { page } = phone;
  await signIn(phone);
  await page.getByRole('tab', { name: '自选' }).tap();
  const lists = page.getByRole('region', { name: '行情' });
  const rows = lists.getByRole('button', { name: /\/USDT/ }).locator('visible=true');
  const add = button(page, '添加自选');
  await add.waitFor();
  // Counts only rows whose chart line is drawn, and polls because the charts appear after the
  // rows.
  await expect
    .poll(() => rows.filter({ has: page.locator('svg path[stroke-width]') }).count())
    .toBe(10);
  const suggestedRows = await rows.allTextContents();
  await add.tap();
  await add.waitFor({ state: 'detached' });
  // Compares only the first three characters of each row, enough to check the pairs and their
  // order. The rest of a row can change in the meantime, such as the price.
  expect((await rows.allTextContents()).map((row) => row.slice(0, 3))).toEqual(
    suggestedRows.map((row) => row.slice(0, 3)),
  );
});

test("finds markets and other content, remembers the search, and reports what couldn't be searched", async () => {
  const { page, beginScenario } = await openPhone('/', {
    scenario: 'search trouble',
  });
  await button(page, '搜索').first().tap();
  await page.getByText('热搜').waitFor();
  const field = page.getByRole('searchbox');
  // Typing letter by letter in two parts changes the search text while a search may still be
  // running. The final result must belong to the whole word.
  await field.pressSequentially('so');
  await field.pressSequentially('lana');
  const solResult = page.getByRole('button', { name: /^SOL\/USDT/ });
  const before = await solResult.getByText(PRICE).first().textContent();
  // The price in a search result must keep moving, not stay as it was when found.
  await expect.poll(() => solResult.getByText(PRICE).first().textContent()).not.toBe(before);
  // Two categories fail in this scenario, and each must say so while the markets still show
  // results.
  await expect.poll(() => page.getByText('该分类暂时无法搜索').count()).toBe(2);

  await solResult.tap();
  await waitForPath(page, '/coinKline/spot');
  await page.goBack();
  await button(page, '清除').tap();
  beginScenario('search down');
  await field.fill('eth');
  await page.getByText('搜索繁忙，请稍后重试').waitFor();
  beginScenario('default');
  await button(page, '重新加载').tap();
  await page.getByRole('button', { name: /^ETH\/USDT/ }).waitFor();
  beginScenario('search down');
  await field.fill('ada');
  await page.getByText('搜索繁忙，请稍后重试').waitFor();
  beginScenario('default');
  // The added space changes the text but not the word. A search that failed before must run again
  // instead of showing the old error.
  await field.fill('ada ');
  await page.getByRole('button', { name: /^ADA\/USDT/ }).waitFor();
  // An empty field brings back the earlier searches, among them the one whose result was opened.
  await field.fill('');
  await button(page, '搜索 solana').tap();
  await solResult.waitFor();

  await page.goto('/main/3/0');
  await page
    .getByRole('button', { name: /^[A-Z]+\/USDT/ })
    .first()
    .tap();
  // SOL must be listed because its chart was opened from the search above, although this chart was
  // reached another way.
  await button(page, '浏览记录').tap();
  await dialog(page, '浏览记录')
    .getByRole('button', { name: /^SOL\/USDT/ })
    .waitFor();
});

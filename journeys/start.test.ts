import { expect, test } from 'vitest';
import { openPhone } from './support/openPhone';
import {
  boxOf,
  button,
  dialog,
  firstPrice,
  mainTab,
  settle,
  tab,
  visibleText,
  waitForText,
} from './support/pageElements';
import { signIn } from './support/signIn';

test('shows live prices on the first screen, and content on every other tab page', async () => {
  const { page } = await openPhone();
  const before = await firstPrice(page).textContent();
  await expect.poll(() => firstPrice(page).textContent()).not.toBe(before);
  for (const name of ['行情', '合约', '现货']) {
    await mainTab(page, name).tap();
    await firstPrice(page).waitFor();
  }
  await mainTab(page, '资产').tap();
  await page.waitForURL('**/login');
});

test('asks the user to update a browser that is too old for the app', async () => {
  const { page } = await openPhone();
  await page.addInitScript(() => Reflect.deleteProperty(Array.prototype, 'toReversed'));
  await page.evaluate(() => location.reload());
  await waitForText(page, /Please update your browser/);
  await settle(page);
  expect(await page.locator('#root > *').count()).toBe(0);
});

test('shows prompts one at a time, and not again after a restart', async () => {
  const { page } = await openPhone('/', { scenario: 'all prompts' });
  const prompts = ['立即更新', '公告', '受限区域'];
  const buttonNames = ['稍后再说', '我知道了', '我已知晓'];
  for (const [index, name] of prompts.entries()) {
    await dialog(page, name).waitFor();
    expect(await page.getByRole('dialog').count()).toBe(1);
    await button(page, buttonNames[index] ?? '').tap();
    await dialog(page, name).waitFor({ state: 'detached' });
  }
  await page.reload();
  await firstPrice(page).waitFor();
  await settle(page);
  expect(await page.getByRole('dialog').count()).toBe(0);
});

test("shows prompts one at a time on a new phone, and the assistant's tour last", async () => {
  const phone = await openPhone('/login', { isNew: true });
  const { page, beginScenario } = phone;
  await signIn(phone);
  await waitForText(page, /我是 Tembix AI 助手/);
  await page.evaluate(() => localStorage.removeItem('tembix:AI_GUIDE_V2_HAS_SHOWN_KEY'));

  beginScenario('update forced');
  await page.reload();
  await dialog(page, '立即更新').waitFor();
  await settle(page);
  expect(await visibleText(page, /我是 Tembix AI 助手/).count()).toBe(0);

  beginScenario('all prompts');
  await page.reload();
  await button(page, '稍后再说').tap();
  await button(page, '我知道了').tap();
  await button(page, '我已知晓').tap();
  await waitForText(page, /我是 Tembix AI 助手/);
  await button(page, '下一步').tap();
  await waitForText(page, '2/5');
  await button(page, '关闭').last().tap();
  // After the tour, the assistant announces that it is analysing the account.
  await waitForText(page, /^正在获取您的交易记录进行分析/);
  await waitForText(page, /^风险评分/);
  await page.goBack();

  await mainTab(page, '资产').tap();
  await tab(page, '卡片').tap();
  await dialog(page, '理财上新!').waitFor();
  await settle(page);
  expect(await visibleText(page, /欢迎使用 Tembix Card/).count()).toBe(0);
  await page.goBack();
  await waitForText(page, /欢迎使用 Tembix Card/);
});

test("doesn't let the user postpone a forced update, and shows no other prompt beside it", async () => {
  const { page } = await openPhone('/', { scenario: 'update forced' });
  await dialog(page, '立即更新').waitFor();
  expect(await button(page, '稍后再说').count()).toBe(0);
  await page.goBack();
  await settle(page);
  expect(await dialog(page, '立即更新').isVisible()).toBe(true);

  const slider = button(page, '立即更新');
  const download = page.waitForEvent('popup');
  const { x, y } = await boxOf(slider);
  await page.mouse.move(x + 20, y + 20);
  await page.mouse.down();
  await page.mouse.move(x + 320, y + 20, { steps: 5 });
  await page.mouse.up();
  expect((await download).url()).toContain('tembix.apk');
});

test('shows a prompt even if scripts fail to load at first', async () => {
  const { page } = await openPhone('/settings', { scenario: 'update forced' });
  const abortedScripts = new Set<string>();
  await page.route(/(index|startServices|runStartupPrompts|Sheet|other)[^/]*\.js$/, (route) => {
    const { pathname } = new URL(route.request().url());
    if (abortedScripts.has(pathname)) return route.continue();
    abortedScripts.add(pathname);
    return route.abort();
  });
  await page.goto('/');
  await dialog(page, '立即更新').waitFor();
  expect(abortedScripts.size).toBeGreaterThan(2);
});

test('shows a message as soon as its script can be loaded', async () => {
  const { page } = await openPhone('/settings');
  let isBlocked = true;
  await page.route(/\/ToastMessage-[^/]*\.js$/, (route) =>
    isBlocked ? route.abort() : route.continue(),
  );
  await page.goto('/');
  await firstPrice(page).waitFor();
  const failedRequest = page.waitForEvent('requestfailed', (request) =>
    request.url().includes('/ToastMessage-'),
  );
  await page.goBack();
  await failedRequest;
  isBlocked = false;
  await page.getByText('再按一次退出').waitFor();
});

test('opens no prompt while the user is typing a password', async () => {
  const { page } = await openPhone('/authRegisterScreen', { scenario: 'all prompts' });
  await page.getByPlaceholder('输入您的密码').fill('Secret2026');
  await settle(page);
  await settle(page);
  expect(await page.getByRole('dialog').count()).toBe(0);
  await page.goBack();
  await dialog(page, '立即更新').waitFor();
});

test('warns the user before "back" on the first page closes the app', async () => {
  const { page } = await openPhone('/');
  await firstPrice(page).waitFor();
  await page.goBack();
  await page.getByText('再按一次退出').waitFor();
  expect(new URL(page.url()).pathname).toBe('/');
});

test('shows an advertisement on the next start after it was loaded, and opens its link', async () => {
  const { page } = await openPhone('/', { scenario: 'launch advertisement' });
  await page.waitForFunction(() => localStorage.getItem('tembix:ad_page_config') !== null);
  await page.reload();
  await page.getByText(/^跳过 \d s$/).waitFor();
  await page.getByRole('button', { name: 'Copy trading' }).tap();
  await page.waitForURL(/\/main\/1\//);
  await page.getByText(/^跳过/).waitFor({ state: 'detached' });
});

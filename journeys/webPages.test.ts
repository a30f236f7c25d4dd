import type { Frame, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openPhone, type Phone } from './support/openPhone';
import { button, dialog, mainTab, settle } from './support/pageElements';
import { signIn } from './support/signIn';

const PHOTO = {
  name: 'screen.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  ),
};

const withText = (page: Page, text: string | RegExp) =>
  page.getByText(text).locator('visible=true');

/** Waits until a web page whose URL matches is open. Returns its frame. */
async function waitForWebPage(page: Page, urlPart: string | RegExp): Promise<Frame> {
  const find = () =>
    page.frames().find((frame) => frame !== page.mainFrame() && frame.url().match(urlPart));
  await expect.poll(find).toBeTruthy();
  return find() as Frame;
}

const expectUserIn = (frame: Frame) => expect.poll(() => frame.locator('#user').textContent());

/** Calls a method of the app from the web page. Returns the app's response. */
const callApp = (frame: Frame, method: string, params: object = {}) =>
  frame.evaluate(
    ([name, values]) =>
      (globalThis as unknown as { callApp(...call: unknown[]): Promise<unknown> }).callApp(
        name,
        values,
      ),
    [method, params] as const,
  ) as Promise<Record<string, unknown>>;

/** Navigates the exchange's web page to another URL, as its own scripts could. */
async function navigateWebPage({ page }: Phone, path: string) {
  const frame = await waitForWebPage(page, /native-app/);
  await frame.evaluate((to) => void setTimeout(() => location.assign(to)), path);
}

/** Opens the inbox, which asks the user to sign in first. */
async function openInbox(): Promise<Phone> {
  const phone = await openPhone('/messageCenter');
  await signIn(phone);
  await withText(phone.page, '保证金阶梯调整').waitFor();
  return phone;
}

async function openBenefits(phone: Phone) {
  await phone.page.goto('/personal');
  await withText(phone.page, '福利中心').first().tap();
  const frame = await waitForWebPage(phone.page, /native-app/);
  await expectUserIn(frame).toBe('您好, Demo');
  return frame;
}

test('marks messages as read, sends a support request, and signs the user out from a web page', async () => {
  const phone = await openInbox();
  const { page, exchange } = phone;
  await withText(page, '保证金阶梯调整').tap();
  await withText(page, '已有委托不受影响').waitFor();
  await button(page, '全部已读').tap();
  await expect.poll(() => page.getByRole('img', { name: '未读' }).count()).toBe(0);

  await page.goto('/personalFeedback');
  await page.getByRole('combobox', { name: '问题类型' }).tap();
  await dialog(page, '问题类型').getByText('合约交易').tap();
  await page.getByPlaceholder('请输入问题描述').fill('止损单没有触发');
  await button(page, '上传附件').tap();
  const chooser = page.waitForEvent('filechooser');
  await dialog(page, '上传附件').getByText('上传照片').tap();
  await (await chooser).setFiles(PHOTO);
  await withText(page, '(1/4)').waitFor();
  await button(page, '提交').tap();
  const question = page.getByRole('button', { name: /^合约交易/ });
  await question.waitFor();
  exchange.clock.advance(60_000);
  await question.tap();
  await withText(page, '客服回复').waitFor();
  const photo = page.locator('img[src*="/static/support/"]');
  await expect.poll(() => photo.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(1);

  const frame = await openBenefits(phone);
  const { sessionRevision } = await callApp(frame, 'getUserToken');
  const response = await callApp(frame, 'logoutNativeSession', { sessionRevision });
  expect(response).toEqual({ success: true, persisted: true, sessionRevision: 1 });
  await expectUserIn(frame).toBe('您还未登录');
});

test('gives no data to a foreign site that an exchange page embeds or redirects to', async () => {
  const phone = await openInbox();
  const { page } = phone;
  await openBenefits(phone);

  await navigateWebPage(phone, '/web/framed-attack');
  const stranger = await waitForWebPage(page, /stranger\..*attack/);
  await settle(page);
  expect(await stranger.locator('#stolen').textContent()).toBe('nothing');

  // After a reload, "back" must still lead to the previous page in one step.
  await button(page, '重新加载').last().tap();
  await expect.poll(() => stranger.isDetached()).toBe(true);
  await waitForWebPage(page, /stranger\..*attack/);

  await button(page, '返回').tap();
  await expectUserIn(await waitForWebPage(page, /native-app/)).toBe('您好, Demo');
  await navigateWebPage(phone, '/web/redirect');
  await withText(page, '加载错误，请重试！').waitFor();
  expect(page.frames().some((frame) => frame.url().includes('stranger'))).toBe(false);
});

test("responds only to the web page on screen, and shows each page's error only there", async () => {
  const phone = await openInbox();
  const { page } = phone;
  const pageBelow = await openBenefits(phone);
  const next = `${new URL(pageBelow.url()).origin}/web/calls`;
  await settle(page);
  void callApp(pageBelow, 'navAppPage', { page: next }).catch(() => {});
  const pageOnTop = await waitForWebPage(page, /calls/);
  await expectUserIn(pageOnTop).toBe('您好, Demo');
  const response = callApp(pageBelow, 'getUserToken');
  expect(await Promise.race([response, settle(page)])).toBeUndefined();

  await pageOnTop.evaluate(() => void setTimeout(() => location.assign('/web/redirect')));
  await withText(page, '加载错误，请重试！').waitFor();
  await settle(page);
  await button(page, '返回').tap();
  expect(await response).toMatchObject({ sessionRevision: 0 });
  await expectUserIn(pageBelow).toBe('您好, Demo');
  await expect.poll(() => withText(page, '加载错误，请重试！').count()).toBe(0);
});

test('reloads a blocked web page only when the user taps "reload", even in browsers that reload moved frames', async () => {
  const phone = await openInbox();
  const { page } = phone;
  await page.addInitScript(() => Reflect.deleteProperty(Element.prototype, 'moveBefore'));
  await openBenefits(phone);
  await settle(page);
  await navigateWebPage(phone, '/web/redirect');
  await withText(page, '加载错误，请重试！').waitFor();
  await settle(page);
  expect(await withText(page, '加载错误，请重试！').count()).toBe(1);
  await button(page, '重新加载').last().tap();
  await expectUserIn(await waitForWebPage(page, /native-app/)).toBe('您好, Demo');
  await expect.poll(() => withText(page, '加载错误，请重试！').count()).toBe(0);
});

test("doesn't let a web page navigate to the app's chart page, and can still show the pro chart", async () => {
  const phone = await openInbox();
  const { page } = phone;
  await openBenefits(phone);
  await navigateWebPage(phone, `${new URL(page.url()).origin}/chart.html`);
  await withText(page, '加载错误，请重试！').waitFor();
  await settle(page);
  await button(page, '返回').tap();
  await settle(page);
  await button(page, '返回').tap();
  await mainTab(page, '行情').tap();
  await settle(page);
  await page.getByRole('main').getByRole('button', { name: /^BTC/ }).first().tap();
  await button(page, '基础版').tap();
  await page.locator('iframe[title="K线图"]').contentFrame().locator('canvas').first().waitFor();
});

test("doesn't let a foreign site pose as the app to an exchange page in its frame", async () => {
  const { page } = await openPhone();
  const site = new URL(page.url()).host;
  await page.goto(`http://stranger.${site}/web/attack`).catch(() => {});
  const receivedMessages = await page.evaluate(async (url) => {
    const frame = document.createElement('iframe');
    frame.src = url;
    const messages: unknown[] = [];
    addEventListener('message', ({ data, source }) => {
      if (source === frame.contentWindow) messages.push(data);
    });
    document.body.append(frame);
    await new Promise((resolve) => frame.addEventListener('load', resolve));
    await new Promise((resolve) => setTimeout(resolve, 500));
    return messages;
  }, `http://www.${site}/zh-hans/native-app`);
  expect(receivedMessages).toEqual([]);
});

test('prevents foreign sites from embedding the app, and injected scripts from running', async () => {
  const { page } = await openPhone();
  const appUrl = page.url();
  const runs = await page.evaluate(() => {
    const script = document.createElement('script');
    script.textContent = 'document.title = "attacked"';
    document.body.append(script);
    return document.title === 'attacked';
  });
  expect(runs).toBe(false);

  await page.goto(`http://stranger.${new URL(appUrl).host}/web/attack`).catch(() => {});
  await page.evaluate(async (app) => {
    const frame = document.createElement('iframe');
    frame.src = app;
    document.body.append(frame);
    await new Promise((resolve) => frame.addEventListener('load', resolve));
  }, appUrl);
  expect(page.frames().at(-1)?.url()).toBe('chrome-error://chromewebdata/');
});

test("keeps web pages away from the app's storage, keeps their token out of logs and URLs, and updates them for the next user", async () => {
  const phone = await openInbox();
  const { page } = phone;
  const loggedTexts: string[] = [];
  page.on('console', (line) => loggedTexts.push(line.text()));
  page.on('request', (request) => loggedTexts.push(request.url()));
  const frame = await openBenefits(phone);
  const { token } = await callApp(frame, 'getUserToken');
  expect(token).toMatch(/^\w{20,}$/);
  const readAppStorage = () => {
    try {
      return window.parent.localStorage.length;
    } catch {
      return 'nothing';
    }
  };
  expect(await frame.evaluate(readAppStorage)).toBe('nothing');

  await callApp(frame, 'logoutNativeSession', { sessionRevision: 0 });
  await expectUserIn(frame).toBe('您还未登录');
  void callApp(frame, 'navAppPage', { page: 'login' }).catch(() => {});
  await signIn(phone, 'second@tembix.test');
  await expectUserIn(await waitForWebPage(page, /native-app/)).toBe('您好, Second');
  expect(loggedTexts.filter((text) => text.includes(String(token)))).toEqual([]);
});

test('opens a link to another site in a new tab', async () => {
  const { page } = await openInbox();
  await page.context().route('https://example.com/**', (route) => route.fulfill({ body: 'Rules' }));
  await page.getByRole('tab', { name: '活动通知' }).tap();
  const tab = page.context().waitForEvent('page');
  await withText(page, '查看规则').tap();
  expect(await (await tab).evaluate(() => [location.href, window.opener])).toEqual([
    'https://example.com/cup',
    null,
  ]);
});

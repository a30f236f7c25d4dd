import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { futuresAccountOf } from '../sandbox/features/futures/FuturesAccount';
import { accountFromOptions } from '../sandbox/scenarios/accountFromOptions';
import { openPhone, type Phone } from './support/openPhone';
import {
  boxOf,
  button,
  dialog,
  settle,
  visibleText,
  waitForPath,
  waitForText,
} from './support/pageElements';
import { signIn } from './support/signIn';
import { tapAssistant } from './support/tapAssistant';

const QUESTION = '比特币现在多少钱？';
const ANSWER = /现价 [\d,.]+ USDT/;

const panel = (page: Page) => dialog(page, 'AI 助手');
const field = (page: Page) => panel(page).getByRole('textbox');

/**
 * Returns how often a text is visible in the chat. The hidden conversation list may have it too.
 */
const countOf = (page: Page, text: string | RegExp) =>
  panel(page).getByText(text).locator('visible=true').count();

async function openPanel({ page }: Pick<Phone, 'page'>) {
  await tapAssistant(page);
  await panel(page).waitFor();
}

async function ask(page: Page, question: string) {
  await field(page).fill(question);
  await button(page, '发送').tap();
}

test('shows new users a tour, and completes interrupted responses, even after a restart', async () => {
  const phone = await openPhone('/login', {
    stored: { AI_GUIDE_V2_HAS_SHOWN_KEY: 'false' },
  });
  const { page, beginScenario } = phone;
  await signIn(phone);
  await waitForText(page, /我是 Tembix AI 助手/);
  for (const step of ['1', '2', '3', '4']) {
    await waitForText(page, RegExp(`^${step}/5$`));
    await button(page, '下一步').tap();
  }
  await button(page, '完成').tap();
  await waitForText(page, /^Hi，Demo！欢迎使用/);
  await panel(page)
    .getByText(/执行【交易计划生成】/)
    .waitFor();
  await panel(page)
    .getByText(/执行【交易计划生成】/)
    .waitFor({ state: 'detached' });

  beginScenario('broken answers', { characters: 30 });
  await ask(page, QUESTION);
  await panel(page).getByText(ANSWER).waitFor();
  await panel(page)
    .getByRole('log')
    .getByText(/当前市场波动较小|设置止损/)
    .waitFor();
  expect(await countOf(page, ANSWER)).toBe(1);

  beginScenario('broken answers', { characters: 0 });
  const response = page.waitForResponse(/chat\/stream/);
  await ask(page, 'ETH 呢？');
  await response;
  await page.reload();
  beginScenario('default');
  await openPanel(phone);
  await panel(page)
    .getByText(/^ETH 现价/)
    .waitFor();
  for (const text of [QUESTION, 'ETH 呢？', /^BTC 现价/, /^ETH 现价/]) {
    expect([text, await countOf(page, text)]).toEqual([text, 1]);
  }
});

test('loads older conversations page by page, and reopens the last one after a restart', async () => {
  const phone = await openPhone('/login');
  const { page, beginScenario } = phone;
  beginScenario('many conversations');
  await signIn(phone);
  await openPanel(phone);
  await button(page, '会话列表').tap();
  const list = page.getByRole('button', { name: /^BTC\? \(\d+\)/ });
  await list.first().waitFor();
  expect(await list.first().textContent()).toContain('BTC? (55)');
  const oldest = page.getByRole('button', { name: /^BTC\? \(1\)/ });
  await expect
    .poll(async () => {
      await list.last().scrollIntoViewIfNeeded();
      return oldest.count();
    })
    .toBe(1);
  await oldest.tap();
  await waitForText(page, 'BTC? (1)');
  await ask(page, '我的资产有多少？');
  await panel(page)
    .getByText(/总资产约为/)
    .waitFor();

  await page.reload();
  await openPanel(phone);
  await panel(page)
    .getByText(/总资产约为/)
    .waitFor();
  expect(await countOf(page, 'BTC? (1)')).toBe(1);
  await button(page, '新建会话').tap();
  await expect.poll(() => countOf(page, 'BTC? (1)')).toBe(0);
});

test("shows an error when the assistant refuses or doesn't respond, and makes attacks in its responses harmless", async () => {
  const phone = await openPhone('/login');
  const { page, beginScenario } = phone;
  const requestedUrls: string[] = [];
  page.on('request', (request) => requestedUrls.push(request.url()));
  await signIn(phone);
  await openPanel(phone);
  beginScenario('refusing assistant');
  await ask(page, '你好');
  await waitForText(page, 'AI 助手繁忙，请稍后再试');
  beginScenario('silent assistant');
  await ask(page, '在吗？');
  await waitForText(page, 'AI 服务暂时不可用，请稍后重试');

  beginScenario('attacking answers');
  await ask(page, '说点什么');
  await waitForText(page, 'The end.');
  expect(requestedUrls.filter((url) => url.includes('stranger'))).toEqual([]);
  expect(await page.title()).not.toBe('attacked');
  const before = page.url();
  for (const name of ['Withdraw now', 'Run', 'Here', 'Free coins'])
    await visibleText(page, name).tap();
  expect(page.url()).toBe(before);
  await page
    .context()
    .route('https://stranger.test/**', (route) => route.fulfill({ body: 'Hello' }));
  const opened = page.waitForEvent('popup');
  await visibleText(page, 'A page').tap();
  expect((await opened).url()).toContain('stranger.test');
});

test('shows immediately that a slow analysis is starting, and starts it only once after two taps', async () => {
  const phone = await openPhone('/login');
  const { page, beginScenario } = phone;
  await signIn(phone);
  await openPanel(phone);
  await page
    .getByRole('button', { name: /^一键开/ })
    .last()
    .waitFor();
  beginScenario('slow network', { milliseconds: 3000 });
  for (const _ of ['a tap', 'another one']) {
    await button(page, 'AI功能').tap();
    await page
      .getByRole('button', { name: /^账户健康扫描/ })
      .last()
      .tap();
    await panel(page)
      .getByText(/执行【账户健康扫描】/)
      .waitFor({ timeout: 2500 });
  }
  await panel(page)
    .getByText(/账户扫描完成/)
    .waitFor();
  expect(await countOf(page, /账户扫描完成/)).toBe(1);
});

test('keeps a typed question, sends a suggested one only once after several taps, and offers to open a futures account', async () => {
  const phone = await openPhone('/login');
  const { page, exchange } = phone;
  const futuresAccount = futuresAccountOf(exchange, accountFromOptions(exchange, {}));
  futuresAccount.isOpened = false;
  await signIn(phone);
  await openPanel(phone);
  await field(page).fill('我想问');
  await page.goBack();
  await panel(page).waitFor({ state: 'detached' });
  await openPanel(phone);
  expect(await field(page).inputValue()).toBe('我想问');

  const question = await boxOf(button(page, 'BTC 今天行情如何？'));
  for (let tap = 0; tap < 3; tap++) {
    await page.touchscreen.tap(question.x + 20, question.y + 10);
  }
  await panel(page).getByText(ANSWER).waitFor();
  await settle(page);
  expect(await countOf(page, ANSWER)).toBe(1);

  await button(page, 'AI功能').tap();
  await page
    .getByRole('button', { name: /^交易计划生成/ })
    .last()
    .tap();
  await button(page, '开通合约').last().tap();
  await button(page, '确认并开通合约交易').tap();
  await expect.poll(() => futuresAccount.isOpened).toBe(true);
});

test("places the assistant's button where it covers no other button", async () => {
  const phone = await openPhone('/login', { scenario: 'open orders' });
  const { page } = phone;
  await signIn(phone);
  /** Returns the text of the button that the assistant's button covers, or null. */
  const findCoveredButton = async () => {
    const box = await button(page, 'Tembix AI').boundingBox();
    if (!box) throw new Error("The assistant's button isn't displayed");
    const coveredButton = await page.evaluate(
      ({ x, y, height }) =>
        document
          .elementsFromPoint((x + innerWidth) / 2, y + height / 2)
          .find((element) => !element.closest('.assistant-entry'))
          ?.closest('button')?.textContent,
      box,
    );
    return coveredButton ?? null;
  };
  for (const name of ['行情', '合约', '现货', '首页']) {
    await button(page, name).last().tap();
    await settle(page);
    await expect.poll(findCoveredButton, { message: name }).toBe(null);
  }
});

test("leads a user who isn't signed in to the sign-in page, and closes the panel", async () => {
  const { page } = await openPhone('/');
  await openPanel({ page });
  await waitForText(page, '您今天想做些什么交易？');
  await button(page, '登录').tap();
  await waitForPath(page, '/login');
  await page.goBack();
  await panel(page).waitFor({ state: 'detached' });
});

test('responds in an open panel after a sign-in from another tab, and closes the panel with Escape', async () => {
  const phone = await openPhone('/');
  const { page } = phone;
  await openPanel(phone);
  const tab = await page.context().newPage();
  await tab.goto('/login');
  await signIn({ ...phone, page: tab });
  await page.bringToFront();
  await ask(page, QUESTION);
  await panel(page).getByText(ANSWER).waitFor();
  await page.keyboard.press('Escape');
  const focused = () => page.evaluate(() => document.activeElement?.getAttribute('aria-label'));
  await expect.poll(focused).toBe('Tembix AI');
});

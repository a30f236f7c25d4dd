/*
 * Checks the price chart: choosing an interval, the full screen, the way to the order form, and
 * loading older candles. The canvas can't be searched for texts, so the tests watch the candle
 * requests that the page sends and read their parameters.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openPhone } from './support/openPhone';
import { button, dialog } from './support/pageElements';

/**
 * Compares only the path, so the query with the symbol doesn't matter.
 */
const waitForPathPrefix = (page: Page, prefix: string) =>
  page.waitForURL((url) => url.pathname.startsWith(prefix));
const waitForHeading = (page: Page, name: string) => page.getByRole('heading', { name }).waitFor();
const chart = (page: Page) => page.locator('canvas').first();
/**
 * Sees only requests sent after the call. Call it before the action that triggers the request, and
 * await the promise afterwards.
 */
const waitForCandleRequest = (page: Page, parameter: string) =>
  page.waitForRequest(
    (request) => request.url().includes('/market/kline?') && request.url().includes(parameter),
  );

test('opens a chart from the market list, keeps the chosen interval, and leads to the order form', async () => {
  const { page } = await openPhone('/main/1/0');
  const candles = waitForCandleRequest(page, 'scaleType=15min');
  await page.getByRole('main').getByRole('button', { name: /^BTC/ }).first().tap();
  await waitForPathPrefix(page, '/coinKline/');
  await candles;
  await chart(page).waitFor();

  // The page must not scroll sideways, even on a narrow phone.
  await page.setViewportSize({ width: 320, height: 844 });
  const scroller = page.locator('.page-scroller:visible').last();
  // The difference is the width that sticks out: content 340 pixels wide on this screen of 320
  // would give 20.
  expect(await scroller.evaluate((element) => element.scrollWidth - element.clientWidth)).toBe(0);

  await button(page, '更多').tap();
  const days = waitForCandleRequest(page, 'scaleType=1day');
  await dialog(page, '时间周期').getByRole('button', { name: '1天' }).tap();
  await days;
  // The chosen interval must survive a reload, so it can't live in the page's memory alone.
  await page.reload();
  await button(page, '1天').waitFor();

  await button(page, '全屏').tap();
  await waitForPathPrefix(page, '/landscapeKlineScreen');
  await chart(page).waitFor();
  await page.goBack();
  await waitForPathPrefix(page, '/coinKline/');

  await page.getByRole('button', { name: /^买入/ }).tap();
  await waitForPathPrefix(page, '/main/');
});

test('loads older candles before the user reaches the oldest one', async () => {
  const { page } = await openPhone('/coinKline/spot?symbol=ETHUSDT');
  await waitForHeading(page, 'ETH/USDT');
  await chart(page).waitFor();
  const loadingIndicator = page.getByTestId('loadingView');
  await loadingIndicator.waitFor({ state: 'detached' });
  const olderCandles = waitForCandleRequest(page, 'endIdx=');
  // Playwright's touchscreen can only tap, so drags are sent through the browser's devtools
  // protocol.
  const devtools = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', x?: number) =>
    devtools.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: x === undefined ? [] : [{ x, y: 350 }],
    });
  let isRequested = false;
  void olderCandles.then(() => {
    isRequested = true;
  });
  // Each swipe drags 240 pixels to the right, from 60 to 300, towards older candles. If 40 swipes
  // trigger no request, the wait after the loop fails the test.
  for (let swipe = 0; swipe < 40 && !isRequested; swipe += 1) {
    await touch('touchStart', 60);
    for (let x = 100; x <= 300; x += 40) await touch('touchMove', x);
    // Rest the finger before lifting it. Otherwise the chart scrolls on with momentum.
    await page.waitForTimeout(100);
    await touch('touchEnd');
    // Older candles must load in the background, so the indicator may not show after any swipe.
    expect(await loadingIndicator.count()).toBe(0);
  }
  await olderCandles;
});

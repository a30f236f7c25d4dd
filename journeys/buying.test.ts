/*
 * Buys USDT through an outside payment provider, and checks the size of the provider's identity
 * check. The first test places three orders that take different ends: one is left by the link
 * back, one is abandoned with a reload, and one is paid. It switches between the app's tab and the
 * provider's tab, moves the exchange's clock to settle everything, and compares the wallet with
 * exact amounts. The second test runs `identityFrameScript` on faked pages, apart from the app.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { totalOf } from '../sandbox/ledger/Ledger';
import { accountFromOptions } from '../sandbox/scenarios/accountFromOptions';
import { identityFrameScript } from '../src/features/buying/payment/identityFrameScript';
import { openPhone, type Phone } from './support/openPhone';
import { button, settle, tab, visibleText, waitForPath, waitForText } from './support/pageElements';
import { signIn } from './support/signIn';

/**
 * Reads the ledger directly instead of the page. The text form lets the tests compare every
 * decimal place.
 */
const usdtBalance = ({ exchange }: Phone) =>
  totalOf(
    exchange.ledger.balanceOf({
      account: accountFromOptions(exchange, {}),
      wallet: 'spot',
      coin: 'USDT',
    }),
  ).toString();

/** Places an order for 100 USD. Returns the provider's page, which opens in a new tab. */
async function orderFor100Dollars(page: Page): Promise<Page> {
  await button(page, '下一步').tap();
  await visibleText(page, '单笔限额：10.00 - 1,000.00 USD').waitFor();
  await page.getByRole('textbox', { name: '支付' }).fill('100');
  await button(page, '下一步').tap();
  // This is the estimate shown in the app. The provider later offers 95.309381 for the same 100
  // USD, and that is the amount that must be credited.
  await visibleText(page, '95.404595 USDT').waitFor();
  // Paying must stay impossible until the checkbox below is ticked.
  expect(await button(page, '去支付').isDisabled()).toBe(true);
  await page.getByRole('checkbox').check();
  await button(page, '去支付').tap();
  await button(page, '确认').tap();
  // Starts listening before the tap that opens the tab, as the event could otherwise be missed.
  const opened = page.context().waitForEvent('page');
  await button(page, '在浏览器中打开').tap();
  return opened;
}

test('credits the exact amount of a paid purchase, and charges nothing for unpaid ones', async () => {
  const phone = await openPhone('/login');
  const { page, exchange } = phone;
  await signIn(phone);
  await visibleText(page, '第三方买币').tap();
  await waitForPath(page, '/buyCryptoScreen');

  const unpaidPage = await orderFor100Dollars(page);
  await unpaidPage.getByText('Back to the exchange').tap();
  await unpaidPage.waitForURL((url) => url.pathname === '/credit-card');
  // The provider's tab is in front at this point, so the app's tab is brought back before the test
  // uses it.
  await page.bringToFront();
  await button(page, '返回').tap();
  await settle(page);

  await orderFor100Dollars(page);
  await page.bringToFront();
  await page.reload();
  await waitForText(page, /没有扣除任何款项，该订单将在30分钟后自动取消/);
  await button(page, '我知道了').tap();
  await settle(page);

  const providerPage = await orderFor100Dollars(page);
  await providerPage.getByText('100 USD buy 95.309381 USDT').waitFor();
  await providerPage.getByText('Pay 100 USD').tap();
  await providerPage.waitForURL((url) => url.pathname === '/credit-card');
  await page.bringToFront();
  await button(page, '查看订单').tap();
  await visibleText(page, '已支付，发币中').waitFor();
  await visibleText(page, '待支付').waitFor();
  // The payment is made but the coins are still on their way, so the wallet must not have changed
  // yet.
  expect(usdtBalance(phone)).toBe('12500.5');

  // The deposit needs 20 confirmations, one per second. The unpaid order expires after half an
  // hour.
  exchange.clock.advance(31 * 60_000);
  await visibleText(page, '暂无数据').waitFor();
  // 12500.5 plus 95.309381. Neither of the two unpaid orders may change this sum.
  expect(usdtBalance(phone)).toBe('12595.809381');
  await tab(page, '已完成').tap();
  await visibleText(page, '95.309381 USDT').waitFor();
  // Cancelled orders stay hidden in the list until this switch is tapped.
  await visibleText(page, '显示已撤单').tap();
  await visibleText(page, '已取消').waitFor();
  expect(usdtBalance(phone)).toBe('12595.809381');
});

test("fits the identity check on the provider's page into the screen", async () => {
  const phone = await openPhone('/');
  // The provider's page opens in a web view of its own, without any script of the app.
  const page = await phone.page
    .context()
    .browser()
    ?.newPage({ viewport: { width: 390, height: 844 } });
  // Playwright returns null for the browser of a persistent context, and the optional call above
  // then yields undefined.
  if (!page) throw new Error('The page belongs to no browser');
  const htmlResponse = (body: string) => ({
    contentType: 'text/html',
    body: `<!doctype html>${body}`,
  });
  // Both hosts get the same page, so a difference in the measured heights can only come from the
  // host name given to the script.
  await page.route(/^https:\/\/(pay|stranger)\.test/, (route) =>
    route.fulfill(
      htmlResponse(`<meta name="viewport" content="width=device-width"><body style="margin:0">
        <div class="verif_kyc" style="height:300px;overflow:auto"><p style="height:100px;margin:0"></p>
        <div id="sumsub-websdk-container" style="height:1200px">
        <iframe src="https://check.test/websdk/p" style="border:0"></iframe></div></div>`),
    ),
  );
  // Answers the frame's address locally too, so the test needs no network.
  await page.route('https://check.test/**', (route) => route.fulfill(htmlResponse('Your papers')));
  // Loads the page first and then runs the script, because a navigation would discard its effects.
  // The heights come in document order: the container, then the frame inside it.
  const heightsAt = async (url: string) => {
    await page.goto(url);
    await page.evaluate(identityFrameScript('pay.test', 'check.test'));
    await settle(page);
    return page
      .locator('#sumsub-websdk-container, iframe')
      .evaluateAll((elements) => elements.map((element) => element.getBoundingClientRect().height));
  };
  // 844 px of screen height, minus 100 px above the identity check and a margin of 16 px below.
  expect(await heightsAt('https://pay.test/a')).toEqual([728, 728]);
  // On a host other than the one given to the script, the container must keep its own 1200 px. The
  // frame's height isn't compared here.
  expect((await heightsAt('https://stranger.test/a'))[0]).toBe(1200);
});

import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { totalOf } from '../sandbox/ledger/Ledger';
import { accountIn } from '../sandbox/scenarios/accountIn';
import { identityFrameScript } from '../src/features/buying/payment/identityFrameScript';
import { openPhone, type Phone } from './support/openPhone';
import { button, isAt, isShown, settle, shown, tab } from './support/shown';
import { signIn } from './support/signIn';

const usdtOf = ({ exchange }: Phone) =>
  totalOf(
    exchange.ledger.of({ account: accountIn(exchange, {}), wallet: 'spot', coin: 'USDT' }),
  ).toString();

/** From the purchase page to the provider's, which stands in a tab of its own. */
async function orderFor100Dollars(page: Page): Promise<Page> {
  await button(page, '下一步').tap();
  await shown(page, '单笔限额：10.00 - 1,000.00 USD').waitFor();
  await page.getByRole('textbox', { name: '支付' }).fill('100');
  await button(page, '下一步').tap();
  await shown(page, '95.404595 USDT').waitFor();
  expect(await button(page, '去支付').isDisabled()).toBe(true);
  await page.getByRole('checkbox').check();
  await button(page, '去支付').tap();
  await button(page, '确认').tap();
  const opened = page.context().waitForEvent('page');
  await button(page, '在浏览器中打开').tap();
  return opened;
}

test('coins are bought for money, and arrive to the last digit; what is not paid takes nothing', async () => {
  const phone = await openPhone('/login');
  const { page, exchange } = phone;
  await signIn(phone);
  await shown(page, '第三方买币').tap();
  await isAt(page, '/buyCryptoScreen');

  const unpaid = await orderFor100Dollars(page);
  await unpaid.getByText('Back to the exchange').tap();
  await unpaid.waitForURL((url) => url.pathname === '/credit-card');
  await page.bringToFront();
  await button(page, '返回').tap();
  await settle(page);

  await orderFor100Dollars(page);
  await page.bringToFront();
  await page.reload();
  await isShown(page, /没有扣除任何款项，该订单将在30分钟后自动取消/);
  await button(page, '我知道了').tap();
  await settle(page);

  const provider = await orderFor100Dollars(page);
  await provider.getByText('100 USD buy 95.309381 USDT').waitFor();
  await provider.getByText('Pay 100 USD').tap();
  await provider.waitForURL((url) => url.pathname === '/credit-card');
  await page.bringToFront();
  await button(page, '查看订单').tap();
  await shown(page, '已支付，发币中').waitFor();
  await shown(page, '待支付').waitFor();
  expect(usdtOf(phone)).toBe('12500.5');

  // Twenty confirmations come, one a second; half an hour later the other order has lapsed.
  exchange.clock.moveOn(31 * 60_000);
  await shown(page, '暂无数据').waitFor();
  expect(usdtOf(phone)).toBe('12595.809381');
  await tab(page, '已完成').tap();
  await shown(page, '95.309381 USDT').waitFor();
  await shown(page, '显示已撤单').tap();
  await shown(page, '已取消').waitFor();
  expect(usdtOf(phone)).toBe('12595.809381');
});

test("the identity check on the provider's page ends above the edge of the screen", async () => {
  const phone = await openPhone('/');
  // A web view of its own: nothing of the app is in there.
  const page = await phone.page
    .context()
    .browser()
    ?.newPage({ viewport: { width: 390, height: 844 } });
  if (!page) throw new Error('no browser');
  const answer = (body: string) => ({ contentType: 'text/html', body: `<!doctype html>${body}` });
  await page.route(/^https:\/\/(pay|stranger)\.test/, (route) =>
    route.fulfill(
      answer(`<meta name="viewport" content="width=device-width"><body style="margin:0">
        <div class="verif_kyc" style="height:300px;overflow:auto"><p style="height:100px;margin:0"></p>
        <div id="sumsub-websdk-container" style="height:1200px">
        <iframe src="https://check.test/websdk/p" style="border:0"></iframe></div></div>`),
    ),
  );
  await page.route('https://check.test/**', (route) => route.fulfill(answer('Your papers')));
  const heightsAt = async (address: string) => {
    await page.goto(address);
    await page.evaluate(identityFrameScript('pay.test', 'check.test'));
    await settle(page);
    return page
      .locator('#sumsub-websdk-container, iframe')
      .evaluateAll((elements) => elements.map((one) => one.getBoundingClientRect().height));
  };
  // Of 844 pixels 100 lie above it, and 16 stay free below.
  expect(await heightsAt('https://pay.test/a')).toEqual([728, 728]);
  expect((await heightsAt('https://stranger.test/a'))[0]).toBe(1200);
});

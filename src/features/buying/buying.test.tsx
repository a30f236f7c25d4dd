/*
 * Drives the purchase of coins through the whole app: the steps of the form, the payment page and
 * the order list. `beforeEach` opens an exchange for the test and signs a user in. `open` then
 * renders a page and returns the locators and helpers that the tests share, and `openSecondStep`
 * continues until the limits are visible. Tests change the responses with `beginScenario`, and
 * return to `default` to check that the page recovers.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { push } from '@/navigation';
import { holdResponse } from '@/net/http/testing/holdResponse';
import { openExchange } from '@/net/http/testing/openExchange';
import { refreshSignedInUser } from '@/session';
import { delayResponses } from '@/session/testing/delayResponses';
import { signInTo } from '@/session/testing/signInTo';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';

const ORDER_PATH = '/spot/api/otc/alchemyPay/order';

let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  await signInTo(exchange);
});

/**
 * Locators search only when they are used, so `next` and `amount` can be created before the step
 * that shows them.
 */
async function open(path = '/buyCryptoScreen') {
  const app = await openApp(path);
  const button = (name: string) => app.getByRole('button', { name, exact: true });
  return {
    app,
    button,
    next: button('下一步'),
    amount: app.getByRole('textbox', { name: '支付' }),
    // A string must match the whole text of an element, while a pattern can match a part.
    // `first()` is needed because a locator that matches several elements would fail the check.
    expectText: (text: string | RegExp) =>
      expect.element(app.getByText(text, { exact: typeof text === 'string' }).first()),
    /** Chooses an option for a field of the form. */
    async choose(field: string, option: string) {
      await app.getByRole('combobox', { name: field }).click();
      await app.getByRole('dialog').getByRole('button', { name: option, exact: true }).click();
      // Wait until the dialog is gone, so that the next click reaches the form.
      await expect.element(app.getByRole('dialog')).not.toBeInTheDocument();
    },
  };
}

type Form = Awaited<ReturnType<typeof open>>;

/**
 * Waits for the limits, so that amounts entered afterwards are checked against 10.00 to 1,000.00
 * USD.
 */
async function openSecondStep(): Promise<Form> {
  const form = await open();
  await form.next.click();
  await form.expectText('单笔限额：10.00 - 1,000.00 USD').toBeVisible();
  return form;
}

test('asks users without an email address to link one, and lets them continue afterwards', async () => {
  const data = { id: '10000001', email: '' };
  const responses = [{ path: '/spot/api/common/user_info', code: '0', data, times: 9 }];
  await exchange.beginScenario('default', { responses });
  // `beforeEach` has signed the user in already, so load the user again to get the response
  // without an email address.
  await refreshSignedInUser();
  const { next, button, app } = await open();
  await button('去绑定').click();
  await expect.element(app.getByRole('heading', { name: '绑定邮箱' })).toBeVisible();
  // Stands in for linking an address: the user data of this scenario has one.
  await exchange.beginScenario('default');
  await refreshSignedInUser();
  history.back();
  await expect.element(button('去绑定')).not.toBeInTheDocument();
  await expect.element(next).toBeEnabled();
});

test('disables the next step until the purchase is possible, and shows the reason', async () => {
  const { amount, next, choose, expectText } = await openSecondStep();
  await expect.element(next).toBeDisabled();
  // 9.99 is just below the minimum of 10.00. The button was disabled before as well, so only
  // `toBeInvalid` shows that the amount itself was refused.
  await amount.fill('9.99');
  await expect.element(next).toBeDisabled();
  await expect.element(amount).toBeInvalid();
  await amount.fill('10.5');
  await expect.element(next).toBeEnabled();

  // The amount is still 10.5, which is fine in USD but has a decimal place that VND doesn't allow.
  await choose('支付方式', 'VND · 银行转账');
  await expectText('VND 金额不支持小数').toBeVisible();
  await choose('获得', 'BTC (BTC)');
  await expectText(/^该支付方式暂不支持/).toBeVisible();
  await expect.element(next).toBeDisabled();
});

// The first response fails and brings its own message. The second reports success but has no list,
// so only the button to reload can be expected.
test.each([
  ['refuses the request', { code: '5', msg: '稍后再来' }, '稍后再来'],
  ['responds without a list', { code: '0', data: { returnCode: '1' } }, '重新加载'],
])('offers to reload the limits if the exchange %s', async (_, response, message) => {
  const responses = [{ path: `${ORDER_PATH}/cryptoFiatMethod`, ...response, times: 9 }];
  await exchange.beginScenario('default', { responses });
  const { amount, next, expectText, button } = await open();
  await next.click();
  await expectText(message).toBeVisible();
  // 100 would be a valid amount, so the button stays disabled only because the limits are missing.
  // After the reload it is enabled without entering the amount again.
  await amount.fill('100');
  await expect.element(next).toBeDisabled();
  await exchange.beginScenario('default');
  await button('重新加载').click();
  await expect.element(next).toBeEnabled();
});

test('locks the form while a quote is loading, and gets a new quote after a change', async () => {
  const { amount, next, choose, app, expectText, button } = await openSecondStep();
  await amount.fill('100');
  await expect.element(next).toBeEnabled();
  // Holds back the response to this click until `release()`. Otherwise the loading dialog could be
  // gone before the check.
  const release = await delayResponses(1, () => (next.element() as HTMLElement).click());
  await expect.element(app.getByRole('dialog', { name: '加载中' })).toBeInTheDocument();
  release();
  // Here 99 of the 100 USD remain after the fee. On the other network 95 remain, which at the same
  // price gives 95.404595 × 95 / 99, or about 91.55 USDT.
  await expectText('95.404595 USDT').toBeVisible();
  await button('上一步').click();
  await choose('获得', 'USDT (ETH)');
  await amount.fill('100');
  await next.click();
  // The fee on this network is 5 of 100 USD instead of 1.
  await expectText(/^91\.\d+ USDT$/).toBeVisible();
  await expect.element(app.getByText('ETH', { exact: true })).toBeVisible();
});

test('lets the user order again after a missing response, as nothing was charged', async () => {
  const { amount, next, button, app, expectText } = await openSecondStep();
  await amount.fill('100');
  await next.click();
  await expectText('95.404595 USDT').toBeVisible();
  await app.getByRole('checkbox').click();
  // Start this only after the quote has arrived, and only for `placeOrder`, so that nothing but
  // the response to the order is lost.
  await exchange.beginScenario('lost answers', { path: `${ORDER_PATH}/placeOrder` });
  await button('去支付').click();
  await button('确认').click();
  await expectText(/付款前不会扣款/).toBeVisible();
  await button('稍后').click();
  await exchange.beginScenario('default');
  await button('去支付').click();
  await button('确认').click();
  await button('查看订单').click();
  // The exchange has recorded the first order too, although its response was lost. With the second
  // order, two are unpaid.
  await expect.poll(() => app.getByText('待支付').elements().length).toBe(2);
});

test("doesn't offer an unpaid purchase to another user who has signed in meanwhile", async () => {
  const { amount, next, button, app, expectText } = await openSecondStep();
  await amount.fill('100');
  await next.click();
  await expectText('95.404595 USDT').toBeVisible();
  await app.getByRole('checkbox').click();
  const release = holdResponse('placeOrder');
  await button('去支付').click();
  await button('确认').click();
  await expectText(/^正在确认/).toBeVisible();
  history.back();
  await expect.element(button('去支付')).not.toBeInTheDocument();
  // This dialog stays open while the response arrives and the other user signs in. An offer that
  // waited behind it would appear once it closes, which is why the last check comes after that.
  void confirm({ message: 'Something else' });
  await expectText('Something else').toBeVisible();
  release();
  await new Promise((resolve) => setTimeout(resolve, 500));
  await signInTo(exchange, 'second@tembix.test');
  await button('确认').click();
  await expect.element(app.getByText('Something else')).not.toBeInTheDocument();
  // Something that must not appear can't be awaited. Without the pause, the check would pass
  // before the button had time to show up.
  await new Promise((resolve) => setTimeout(resolve, 500));
  expect(button('去支付').query()).toBeNull();
});

test('does not show the payment page of another account', async () => {
  const { app, expectText } = await open();
  // `uid` names a user other than the one signed in, so not even the host of the payment address
  // may be shown.
  void push('/buyCryptoPayScreen', {
    url: 'https://pay.test/1',
    endsAt: 'https://m.test/credit-card',
    uid: '10000002',
  });
  await expectText(/属于另一个账户/).toBeVisible();
  await expect.element(app.getByText('pay.test')).not.toBeInTheDocument();
});

test('hides invalid orders, filters each tab by its own coin, and shows cancelled orders on request', async () => {
  await exchange.beginScenario('coins bought for money');
  await exchange.beginScenario('broken records');
  const { app, button, expectText } = await open('/buyCryptoOrderList');
  await expectText('待支付').toBeVisible();
  const filter = async (coin: string) => {
    await button('筛选').click();
    await app.getByRole('dialog').getByRole('button', { name: coin, exact: true }).click();
  };
  // Filters only the open tab. The completed tab still lists USDT amounts below, which a shared
  // filter would hide.
  await filter('USDC');
  await expect.poll(() => app.getByText(/^[\d.]+ USDT$/).elements().length).toBe(0);
  await expectText(/^[\d.]+ USDC$/).toBeVisible();

  await app.getByRole('tab', { name: '已完成' }).click();
  await expectText(/^[\d.]+ USDT$/).toBeVisible();
  await app.getByRole('checkbox', { name: '显示已撤单' }).click();
  await expectText('已取消').toBeVisible();
});

test('shows an error instead of an empty list if the first page fails to load', async () => {
  const responses = [{ path: '/spot/api/order/otc/unfinished', status: 502, times: 99 }];
  await exchange.beginScenario('default', { responses });
  const { button, expectText } = await open('/buyCryptoOrderList');
  await expect.element(button('重新加载')).toBeVisible();
  // The test doesn't press the reload button: the page has to load the list again by itself.
  await exchange.beginScenario('default');
  await expectText('暂无数据').toBeVisible();
});

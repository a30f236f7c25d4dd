import { beforeEach, expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { push } from '@/navigation';
import { holdAnswer } from '@/net/http/testing/holdAnswer';
import { openExchange } from '@/net/http/testing/openExchange';
import { refreshSignedInUser } from '@/session';
import { holdAnswers } from '@/session/testing/holdAnswers';
import { signInTo } from '@/session/testing/signInTo';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';

const SHOP = '/spot/api/otc/alchemyPay/order';

let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  await signInTo(exchange);
});

async function open(path = '/buyCryptoScreen') {
  const app = await openApp(path);
  const button = (name: string) => app.getByRole('button', { name, exact: true });
  return {
    app,
    button,
    next: button('下一步'),
    amount: app.getByRole('textbox', { name: '支付' }),
    shown: (text: string | RegExp) =>
      expect.element(app.getByText(text, { exact: typeof text === 'string' }).first()),
    /** From a field of the form. */
    async choose(field: string, option: string) {
      await app.getByRole('combobox', { name: field }).click();
      await app.getByRole('dialog').getByRole('button', { name: option, exact: true }).click();
      await expect.element(app.getByRole('dialog')).not.toBeInTheDocument();
    },
  };
}

type Form = Awaited<ReturnType<typeof open>>;

async function openSecondStep(): Promise<Form> {
  const form = await open();
  await form.next.click();
  await form.shown('单笔限额：10.00 - 1,000.00 USD').toBeVisible();
  return form;
}

test('who has no e-mail address binds one, and goes on where he was', async () => {
  const data = { id: '10000001', email: '' };
  const answers = [{ path: '/spot/api/common/user_info', code: '0', data, times: 9 }];
  await exchange.begin('default', { answers });
  await refreshSignedInUser();
  const { next, button, app } = await open();
  await button('去绑定').click();
  await expect.element(app.getByRole('heading', { name: '绑定邮箱' })).toBeVisible();
  await exchange.begin('default');
  await refreshSignedInUser();
  history.back();
  await expect.element(button('去绑定')).not.toBeInTheDocument();
  await expect.element(next).toBeEnabled();
});

test('the way on stays closed, and says why, until what is chosen can be bought', async () => {
  const { amount, next, choose, shown } = await openSecondStep();
  await expect.element(next).toBeDisabled();
  await amount.fill('9.99');
  await expect.element(next).toBeDisabled();
  await expect.element(amount).toBeInvalid();
  await amount.fill('10.5');
  await expect.element(next).toBeEnabled();

  await choose('支付方式', 'VND · 银行转账');
  await shown('VND 金额不支持小数').toBeVisible();
  await choose('获得', 'BTC (BTC)');
  await shown(/^该支付方式暂不支持/).toBeVisible();
  await expect.element(next).toBeDisabled();
});

test.each([
  ['are refused', { code: '5', msg: '稍后再来' }, '稍后再来'],
  ['come without a list', { code: '0', data: { returnCode: '1' } }, '重新加载'],
])('limits that %s are asked for again', async (_, answer, told) => {
  const answers = [{ path: `${SHOP}/cryptoFiatMethod`, ...answer, times: 9 }];
  await exchange.begin('default', { answers });
  const { amount, next, shown, button } = await open();
  await next.click();
  await shown(told).toBeVisible();
  await amount.fill('100');
  await expect.element(next).toBeDisabled();
  await exchange.begin('default');
  await button('重新加载').click();
  await expect.element(next).toBeEnabled();
});

test('while a quote is on its way nothing else can be chosen, and the next one is for what is', async () => {
  const { amount, next, choose, app, shown, button } = await openSecondStep();
  await amount.fill('100');
  await expect.element(next).toBeEnabled();
  const release = await holdAnswers(1, () => (next.element() as HTMLElement).click());
  await expect.element(app.getByRole('dialog', { name: '加载中' })).toBeInTheDocument();
  release();
  await shown('95.404595 USDT').toBeVisible();
  await button('上一步').click();
  await choose('获得', 'USDT (ETH)');
  await amount.fill('100');
  await next.click();
  // The other network takes 5 of 100 USD in place of 1.
  await shown(/^91\.\d+ USDT$/).toBeVisible();
  await expect.element(app.getByText('ETH', { exact: true })).toBeVisible();
});

test('after a lost answer nothing has been paid, and the same can be ordered again', async () => {
  const { amount, next, button, app, shown } = await openSecondStep();
  await amount.fill('100');
  await next.click();
  await shown('95.404595 USDT').toBeVisible();
  await app.getByRole('checkbox').click();
  await exchange.begin('lost answers', { path: `${SHOP}/placeOrder` });
  await button('去支付').click();
  await button('确认').click();
  await shown(/付款前不会扣款/).toBeVisible();
  await button('稍后').click();
  await exchange.begin('default');
  await button('去支付').click();
  await button('确认').click();
  await button('查看订单').click();
  await expect.poll(() => app.getByText('待支付').elements().length).toBe(2);
});

test('who has left his purchase is offered to pay it, and whoever signs in after him isn’t', async () => {
  const { amount, next, button, app, shown } = await openSecondStep();
  await amount.fill('100');
  await next.click();
  await shown('95.404595 USDT').toBeVisible();
  await app.getByRole('checkbox').click();
  const answer = holdAnswer('placeOrder');
  await button('去支付').click();
  await button('确认').click();
  await shown(/^正在确认/).toBeVisible();
  history.back();
  await expect.element(button('去支付')).not.toBeInTheDocument();
  void confirm({ message: 'Something else' });
  await shown('Something else').toBeVisible();
  answer();
  await new Promise((resolve) => setTimeout(resolve, 500));
  await signInTo(exchange, 'second@tembix.test');
  await button('确认').click();
  await expect.element(app.getByText('Something else')).not.toBeInTheDocument();
  await new Promise((resolve) => setTimeout(resolve, 500));
  expect(button('去支付').query()).toBeNull();
});

test("another account doesn't get the payment page of the last one", async () => {
  const { app, shown } = await open();
  void push('/buyCryptoPayScreen', {
    url: 'https://pay.test/1',
    endsAt: 'https://m.test/credit-card',
    uid: '10000002',
  });
  await shown(/属于另一个账户/).toBeVisible();
  await expect.element(app.getByText('pay.test')).not.toBeInTheDocument();
});

test('orders: broken ones hide themselves, each tab has its coin, cancelled ones come if wanted', async () => {
  await exchange.begin('coins bought for money');
  await exchange.begin('broken records');
  const { app, button, shown } = await open('/buyCryptoOrderList');
  await shown('待支付').toBeVisible();
  const filter = async (coin: string) => {
    await button('筛选').click();
    await app.getByRole('dialog').getByRole('button', { name: coin, exact: true }).click();
  };
  await filter('USDC');
  await expect.poll(() => app.getByText(/^[\d.]+ USDT$/).elements().length).toBe(0);
  await shown(/^[\d.]+ USDC$/).toBeVisible();

  await app.getByRole('tab', { name: '已完成' }).click();
  await shown(/^[\d.]+ USDT$/).toBeVisible();
  await app.getByRole('checkbox', { name: '显示已撤单' }).click();
  await shown('已取消').toBeVisible();
});

test('a first page that has failed is no empty list', async () => {
  const answers = [{ path: '/spot/api/order/otc/unfinished', status: 502, times: 99 }];
  await exchange.begin('default', { answers });
  const { button, shown } = await open('/buyCryptoOrderList');
  await expect.element(button('重新加载')).toBeVisible();
  await exchange.begin('default');
  await shown('暂无数据').toBeVisible();
});

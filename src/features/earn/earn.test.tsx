import { beforeEach, expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { earnSubscriptionLookUp } from '@/data/earn/earn.lookUp';
import { fetchAutoSubscription } from '@/data/earn/queries';
import { MINUTE } from '@/lib/dates';
import { anything } from '@/lib/read';
import { push } from '@/navigation';
import { post, serverNowMs } from '@/net/http';
import { holdResponse } from '@/net/http/testing/holdResponse';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';
import { avoidDoubleTap } from '@/ui-kit/testing/avoidDoubleTap';

const APPLY_PATH = '/api/earn/position/apply';
const DETAIL_PATH = '/api/earn/product/detail';
const AUTO_SUBSCRIBE_PATH = '/api/earn/auto-subscribe/config';

let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  await signInTo(exchange);
});

async function open(path: string) {
  const app = await openApp(path);
  const button = (name: string | RegExp) =>
    app.getByRole('button', typeof name === 'string' ? { name, exact: true } : { name });
  return {
    app,
    button,
    amount: app.getByRole('textbox', { name: '数量' }),
    sees: (text: string | RegExp) => expect.element(app.getByText(text).first()).toBeVisible(),
  };
}

test('subscribes to the product shown as selected, even after another one failed to load', async () => {
  const { amount, button, sees } = await open('/earnSubscribeScreen?productId=1001');
  const subscribe = button('立即申购');
  await amount.fill('200');
  await expect.element(subscribe).toBeEnabled();

  await exchange.beginScenario('slow network', { milliseconds: 1500, path: DETAIL_PATH });
  await button(/^定期 · 7天/).click();
  await expect.element(subscribe).toBeDisabled();
  await sees('USDT 7天定期');
  await expect.element(subscribe).toBeEnabled();
  const selectedProduct = location.search;
  expect(selectedProduct).not.toBe('?productId=1001');

  await exchange.beginScenario('default', {
    responses: [{ path: DETAIL_PATH, code: '5', times: 9 }],
  });
  await button(/^定期 · 30天/).click();
  await expect.element(button(/^定期 · 7天/)).toHaveAttribute('aria-pressed', 'true');
  expect(location.search).toBe(selectedProduct);
  await exchange.beginScenario('default');
  await expect.element(amount).toHaveValue('200');
  await expect.element(subscribe).toBeEnabled();
  await subscribe.click();
  await sees('申购成功');
  await button('查看详情').click();
  await sees('USDT 7天定期');
});

test('keeps a cached product and the typed amount when a server error prevents a reload', async () => {
  const { amount, button } = await open('/earnSubscribeScreen?productId=1001');
  const subscribe = button('立即申购');
  const flexible = button(/^活期/);
  await amount.fill('200');
  await button(/^定期 · 30天/).click();
  await expect.element(subscribe).toBeEnabled();
  await amount.fill('500');
  await exchange.beginScenario('default', {
    responses: [{ path: DETAIL_PATH, status: 502, times: 9 }],
  });
  const fetchSpy = vi.spyOn(globalThis, 'fetch');
  await flexible.click();
  await expect
    .poll(() => fetchSpy.mock.calls.some(([path]) => String(path).endsWith(DETAIL_PATH)))
    .toBe(true);
  await avoidDoubleTap();
  await flexible.click();
  await avoidDoubleTap();
  await expect.element(flexible).toHaveAttribute('aria-pressed', 'true');
  await expect.element(amount).toHaveValue('500');
});

test('returns to the previous product, and shows the reason, when the exchange refuses the selected one', async () => {
  const { app, amount, button } = await open('/earnSubscribeScreen?productId=1001');
  const subscribe = button('立即申购');
  const fixed = button(/^定期 · 30天/);
  const refusal = { path: DETAIL_PATH, code: '5', msg: '仅限新用户', times: 99 };
  await amount.fill('200');
  await fixed.click();
  await expect.element(subscribe).toBeEnabled();
  await amount.fill('500');
  await exchange.beginScenario('default', { responses: [refusal] });
  await subscribe.click();
  await expect.element(app.getByText('仅限新用户')).toBeVisible();
  await expect.element(app.getByText('仅限新用户')).not.toBeInTheDocument();

  await exchange.beginScenario('default');
  const flexible = button(/^活期/);
  await flexible.click();
  await expect.element(subscribe).toBeEnabled();
  await exchange.beginScenario('default', { responses: [{ ...refusal, times: 1 }] });
  // The button must stay disabled when the product changes back: a quick second tap is meant for
  // the other product.
  const isSubscribeEnabled = vi.fn(() => subscribe.element().matches(':enabled'));
  new MutationObserver(isSubscribeEnabled).observe(flexible.element(), {
    attributeFilter: ['aria-pressed'],
  });
  await fixed.click();
  await expect.element(app.getByText('仅限新用户')).toBeVisible();
  await expect.element(flexible).toHaveAttribute('aria-pressed', 'true');
  expect(isSubscribeEnabled).not.toHaveReturnedWith(true);
  await expect.element(subscribe).toBeEnabled();
  await expect.element(amount).toHaveValue('500');
});

test('scrolls to the product that a link names', async () => {
  const { button } = await open('/earnSubscribeScreen?productId=1005');
  const selected = button(/^定期 · 60天/);
  await expect.element(selected).toHaveAttribute('aria-pressed', 'true');
  await expect.element(selected).toBeInViewport({ ratio: 0.99 });
});

test('subscribes once despite several quick taps, and finds the subscription when the response is missing', async () => {
  const { amount, button, sees } = await open('/earnSubscribeScreen?productId=1001');
  await amount.fill('100');
  await expect.element(button('立即申购')).toBeEnabled();
  await exchange.beginScenario('lost answers', { path: APPLY_PATH });
  const subscribe = button('立即申购').element() as HTMLButtonElement;
  for (let tap = 0; tap < 3; tap++) subscribe.click();
  await sees('申购成功');
  await button('返回').last().click();
  // The balance after a single subscription.
  await sees('12,400.50 USDT');
});

test('reports that the product was closed while the form was open', async () => {
  const { amount, button, sees } = await open('/earnSubscribeScreen?productId=1001');
  await amount.fill('100');
  await expect.element(button('立即申购')).toBeEnabled();
  await exchange.beginScenario('earn product closed', { productId: '1001' });
  await button('立即申购').click();
  await sees('申购失败');
  await sees('该产品当前不可申购');
  await button('返回').last().click();
  await sees('已结束');
  await expect.element(button('立即申购')).toBeDisabled();
});

test('does not turn auto-subscribe on again after it was turned off elsewhere', async () => {
  const setAutoSubscribe = (enabled: boolean) =>
    post(AUTO_SUBSCRIBE_PATH, {
      body: { type: 'SYMBOL', symbol: 'USDT', enabled },
      read: anything,
    });
  await setAutoSubscribe(true);
  const { app, amount, button, sees } = await open('/earnSubscribeScreen?productId=1001');
  const automatic = app.getByRole('checkbox', { name: '自动申购' });
  await amount.fill('100');
  await expect.element(automatic).toBeChecked();
  await setAutoSubscribe(false);
  await button('立即申购').click();
  await sees(/^该产品或自动申购设置已变更/);
  await expect.element(automatic).not.toBeChecked();
  await avoidDoubleTap();
  await button('立即申购').click();
  await sees('申购成功');
  const { symbols } = await fetchAutoSubscription();
  expect(symbols.find(({ symbol }) => symbol === 'USDT')?.enabled).toBe(false);
});

test('waits for a slow check of the product before subscribing, and sends nothing if the check fails', async () => {
  const { amount, button, sees } = await open('/earnSubscribeScreen?productId=1001');
  await amount.fill('100');
  await expect.element(button('立即申购')).toBeEnabled();
  const failure = { path: DETAIL_PATH, status: 502, times: 99 };
  await exchange.beginScenario('default', { responses: [failure] });
  await button('立即申购').click();
  await sees('网络请求失败');
  await avoidDoubleTap();
  await exchange.beginScenario('slow network', { milliseconds: 2500 });
  await button('立即申购').click();
  await sees('申购成功');
  await exchange.beginScenario('default');
  await button('返回').last().click();
  // Only the second attempt was sent.
  await sees('12,400.50 USDT');
});

test("shows that a product can't be redeemed early, and that a position is reinvested", async () => {
  const { app, amount, button, sees } = await open('/earnSubscribeScreen?productId=1032');
  const lockedNotice = app.getByText('该产品到期前不可赎回');
  await expect.element(lockedNotice).toBeVisible();
  await button(/^活期/).click();
  await sees('ETH 活期');
  await expect.element(lockedNotice).not.toBeInTheDocument();

  await avoidDoubleTap();
  void push('/earnSubscribeScreen', { productId: '1002' });
  await app.getByRole('checkbox', { name: '自动复投' }).click();
  await amount.fill('200');
  await button('立即申购').click();
  await button('查看详情').click();
  await sees('自动复投');
  await sees('已开启');
});

test('leaves no remainder when the whole earn balance is transferred out', async () => {
  const { button, sees } = await open(
    '/dwTransferScreen?fromAccount=earn&toAccount=spot&coin=USDT',
  );
  await sees(/^1,003\.\d{8} USDT$/);
  await button('全部').click();
  await button('确认').click();
  await sees('划转成功');
  void push('/earnRedeemManageScreen');
  await sees('活期 (0)');
});

test('shows the result of a redemption in a message that names it, not on a page, after the user has left the form', async () => {
  const { amount, button, sees } = await open('/earnPositionRedeemScreen?positionId=10001');
  await amount.fill('40');
  const respond = holdResponse('/position/redeem');
  await button('确认').click();
  await sees('正在确认：赎回理财');
  history.back();
  await expect.element(amount).not.toBeInTheDocument();
  respond();
  await sees('赎回理财（USDT 活期：40 USDT）：赎回成功');
  expect(location.pathname).not.toBe('/earnRedeemResultScreen');
});

test('shows the name of each refused position, and the reason', async () => {
  await exchange.beginScenario('earn redemption refused');
  const { app, button, sees } = await open('/earnRedeemManageScreen');
  await app.getByRole('checkbox', { name: 'USDT 活期' }).click();
  await button('确认赎回').click();
  await sees('赎回失败');
  await button('USDT 活期').click();
  await sees('暂时无法赎回，请稍后重试');
});

test('does not count a subscription to another product when it looks up a missing response', async () => {
  const body = { productId: '1002', applyQuantity: '150', symbol: 'USDT', autoSubscribe: false };
  await post(APPLY_PATH, { body, read: anything });
  const subscription = { coin: 'USDT', amount: '150', productType: 'FIXED' } as const;
  const now = serverNowMs();
  const time = { start: new Date(now - MINUTE), end: new Date(now + MINUTE) };
  const findSubscriptions = (productId: string) =>
    earnSubscriptionLookUp({ ...subscription, productId }).find?.(time);
  expect(await findSubscriptions('1002')).toHaveLength(1);
  expect(await findSubscriptions('1003')).toEqual([]);
});

test('redeems the whole rest when "all" is selected after a partial redemption', async () => {
  const { app, button, sees } = await open('/earnRedeemManageScreen');
  const position = app.getByRole('checkbox', { name: 'USDT 活期' });
  await button('编辑余额').first().click();
  const sheet = app.getByRole('dialog', { name: '编辑余额' });
  await sheet.getByRole('textbox').fill('100');
  await sheet.getByRole('button', { name: '保存' }).click();
  await expect.element(position).toBeChecked();
  await sees(/^总计 1,003\.\d+$/);
  await button('确认赎回').click();
  await sees('赎回成功');
  history.back();
  await expect.element(position).not.toBeChecked();
  await sees(/^903\.\d+$/);
  await app.getByRole('checkbox', { name: '全部' }).click();
  await button('确认赎回').click();
  await expect.poll(() => location.pathname).toBe('/earnRedeemResultScreen');
  await expect.element(app.getByText(/^903\.\d+$/).last()).toBeVisible();
  history.back();
  await sees('活期 (0)');
});

test('does not redeem "all" before every amount is loaded', async () => {
  const body = { productId: '1021', applyQuantity: '0.1', symbol: 'BTC', autoSubscribe: false };
  await post(APPLY_PATH, { body, read: anything });
  const { app, button, sees } = await open('/earnRedeemManageScreen');
  await app.getByRole('checkbox', { name: 'USDT 活期' }).click();
  const respond = holdResponse('/position/list');
  await button('确认赎回').click();
  await sees('赎回成功');
  history.back();
  await app.getByRole('checkbox', { name: '全部' }).click();
  await expect.element(button('确认赎回')).toBeDisabled();
  respond();
  await sees('活期 (1)');
  await expect.element(button('确认赎回')).toBeEnabled();
});

test('does not offer a redeemed amount again while the new balance is loading', async () => {
  const { app, amount, button, sees } = await open('/earnPositionDetailScreen?positionId=10001');
  await button('赎回').click();
  await amount.fill('400');
  const respond = holdResponse('/position/detail');
  await button('确认').click();
  await sees('赎回成功');
  await button('确定').click();
  await button('赎回').click();
  await sees('-- USDT');
  await expect.element(button('最大')).toBeDisabled();
  await expect.element(amount).toBeEnabled();
  respond();
  await button('最大').click();
  await expect.poll(() => (amount.element() as HTMLInputElement).value).toMatch(/^603\.\d+$/);
  await expect.element(app.getByText('超出可赎回数量')).not.toBeInTheDocument();
});

test('shows whether auto-subscribe is really on, after a missing response and after a refusal', async () => {
  const { app, button } = await open('/earnAutoSubscribeManageScreen');
  const bitcoinSwitch = app.getByRole('switch', { name: '自动申购 BTC' });
  await exchange.beginScenario('lost answers', { path: AUTO_SUBSCRIBE_PATH });
  await bitcoinSwitch.click();
  await button('开启自动申购').click();
  await expect.element(bitcoinSwitch).toBeChecked();
  // Enabled again once the look-up has found the change.
  await expect.element(bitcoinSwitch).toBeEnabled();
  await exchange.beginScenario('default', {
    responses: [
      { path: AUTO_SUBSCRIBE_PATH, code: '5', msg: 'No', times: 1 },
      { path: '/api/earn/auto-subscribe/list/status', code: '5', times: 99 },
    ],
  });
  await avoidDoubleTap();
  await bitcoinSwitch.click();
  await button('关闭自动申购').click();
  await expect.element(app.getByText('No')).toBeVisible();
  await expect.element(bitcoinSwitch).toBeChecked();
});

test('keeps the risk agreement open until the exchange confirms it, and leaves the page if the user postpones it', async () => {
  await signInTo(exchange, 'second@tembix.test');
  const failure = { path: '/api/earn/consent/confirm', code: '5', msg: 'Not now', times: 1 };
  await exchange.beginScenario('default', { responses: [failure] });
  const { app, button } = await open('/earnHomeScreen');
  const riskAgreement = app.getByRole('dialog', { name: '理财风险交易确认书' });
  await button('确认并开通理财交易').click();
  await expect.element(app.getByText('Not now')).toBeVisible();
  await expect.element(riskAgreement).toBeVisible();
  await button('我再想想').click();
  await expect.element(app.getByText('理财总金额')).not.toBeInTheDocument();
});

test('does not subscribe while it is unknown whether the user has agreed to the risks', async () => {
  await signInTo(exchange, 'second@tembix.test');
  const failure = { path: '/api/earn/consent/check', code: '5', msg: 'Not known', times: 99 };
  await exchange.beginScenario('default', { responses: [failure] });
  const { app, amount, button, sees } = await open('/earnSubscribeScreen?productId=1001');
  await amount.fill('100');
  await button('立即申购').click();
  await sees('Not known');
  await exchange.beginScenario('default');
  await avoidDoubleTap();
  await button('立即申购').click();
  await expect.element(app.getByRole('dialog', { name: '理财风险交易确认书' })).toBeVisible();
});

test("shows why a subscription fails if earn isn't offered to the user", async () => {
  await signInTo(exchange, 'second@tembix.test');
  await exchange.beginScenario('earn', { offered: false, agreed: false });
  const { amount, button, sees } = await open('/earnSubscribeScreen?productId=1001');
  await amount.fill('100');
  await button('立即申购').click();
  await sees('申购失败');
  await sees('理财账户未开通或不支持该币种');
});

test('does not turn on auto-subscribe before the user has agreed to the risks', async () => {
  await signInTo(exchange, 'second@tembix.test');
  const failure = { path: '/api/earn/consent/channel/enabled', status: 502, times: 99 };
  await exchange.beginScenario('default', {
    responses: [failure, { path: AUTO_SUBSCRIBE_PATH, code: '0', times: 99 }],
  });
  const { app, button } = await open('/earnAutoSubscribeManageScreen');
  const fetchSpy = vi.spyOn(globalThis, 'fetch');
  await app.getByRole('switch', { name: '自动申购 BTC' }).click();
  await button('开启自动申购').click();
  await expect.element(app.getByRole('dialog', { name: '理财风险交易确认书' })).toBeVisible();
  expect(fetchSpy.mock.calls.some(([path]) => String(path).endsWith(AUTO_SUBSCRIBE_PATH))).toBe(
    false,
  );
});

test('skips malformed records, and shows no earnings for a product with an unknown rate', async () => {
  await exchange.beginScenario('broken records');
  const { app, button, sees } = await open('/earnRedeemManageScreen');
  await sees('活期 (2)');
  await expect.element(app.getByRole('checkbox', { name: 'USDT 活期' })).toBeVisible();
  void push('/earnCalculatorScreen');
  await sees('-- USDT');
  await button(/^USDC.*4\.50%/).click();
  await sees(/^\+[\d.]+ USDC$/);
});

test("keeps the calculator's entries after the user has left the page", async () => {
  const { app, button } = await open('/earnFaqScreen');
  const amount = app.getByRole('textbox');
  void push('/earnCalculatorScreen');
  await amount.fill('250');
  await app.getByRole('tab', { name: '定期' }).click();
  await button('返回').last().click();
  await expect.element(amount).not.toBeInTheDocument();
  void push('/earnCalculatorScreen');
  await expect.element(amount).toHaveValue('250');
  await expect
    .element(app.getByRole('tab', { name: '定期' }))
    .toHaveAttribute('aria-selected', 'true');
});

test('lets users find and redeem their positions if earn is no longer offered to them', async () => {
  await exchange.beginScenario('earn', { offered: false });
  const { app, button, sees } = await open('/');
  await button('资产').click();
  await button(/^理财账户 ?[\d.]+%/).click();
  await expect.element(button('申购')).not.toBeInTheDocument();
  await button('赎回').click();
  await app.getByRole('checkbox', { name: 'USDT 活期' }).click();
  await button('确认赎回').click();
  await sees('赎回成功');
});

import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { fetchOwnLeaderProfile } from '@/data/copying/leaders';
import { loadedSymbols, reloadSymbols } from '@/data/markets';
import { provideToast } from '@/net/http';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';
import { toastStore } from '@/ui-kit/Toast/showToast';
import { avoidDoubleTap } from '@/ui-kit/testing/avoidDoubleTap';

const EMAIL = 'second@tembix.test';

let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
});

/** Refuses requests after 1.5 seconds, to see what the page shows until then. */
const refuseSlowly = (path: string) =>
  exchange.beginScenario('slow network', {
    milliseconds: 1500,
    responses: [{ path, code: '9', msg: '请稍后再试' }],
  });

async function openSettings() {
  await exchange.beginScenario('copied trader', { amount: 0, profitShare: 10 });
  await signInTo(exchange, EMAIL);
  const app = await openApp('/futuresCopyTraderSetting');
  const share = app.getByRole('textbox', { name: '分润配置' });
  await expect.element(share).toHaveValue('10');
  return { app, share };
}

const savedShare = async () => (await fetchOwnLeaderProfile())?.profitShareRatio;

test('saves the last number typed as profit share, and an empty field as 0', async () => {
  const { share } = await openSettings();
  await exchange.beginScenario('slow network', { milliseconds: 700 });
  await share.fill('5');
  // Wait until the first number is sent.
  await new Promise((resolve) => setTimeout(resolve, 800));
  await share.fill('45');
  await expect.element(share).toHaveValue('30');
  await expect.poll(savedShare).toBe('30');
  await exchange.beginScenario('default');
  await share.fill('');
  await expect.poll(savedShare).toBe('0');
  await expect.element(share).toHaveValue('0');
});

test('sends the last number typed even if an earlier request takes long', async () => {
  const { app, share } = await openSettings();
  await exchange.beginScenario('slow network', { milliseconds: 3500 });
  await share.fill('');
  await new Promise((resolve) => setTimeout(resolve, 800));
  await share.fill('20');
  // The first request was slow, but only the outcome of the last one is reported.
  await expect
    .element(app.getByRole('status').getByText(/已完成/))
    .toHaveTextContent('分润比例 20%');
  await expect.poll(savedShare).toBe('20');
  await exchange.beginScenario('default');
  await expect.element(share).toHaveValue('20');
});

test('restores the saved setting and shows the reason when a change is refused', async () => {
  const { app, share } = await openSettings();
  await refuseSlowly('/follow/leader/profit-share/update');
  await share.fill('25');
  await expect.element(app.getByText('请稍后再试')).toBeVisible();
  await expect.element(share).toHaveValue('10');

  await refuseSlowly('/follow/leader/settings/update');
  const aum = app.getByRole('switch', { name: 'AUM' });
  await aum.click();
  await expect.element(aum).not.toBeChecked();
  await expect.element(aum).toBeChecked();
  await exchange.beginScenario('default');
  await avoidDoubleTap();
  await aum.click();
  await expect.poll(async () => (await fetchOwnLeaderProfile())?.enableAum).toBe(false);
});

test('shows no toast if the request is blocked, because the app already shows a notice', async () => {
  const { share } = await openSettings();
  provideToast(() => {});
  // Code for a blocked request.
  const responses = [{ path: '/follow/leader/profit-share/update', code: '40336' }];
  await exchange.beginScenario('slow network', { milliseconds: 300, responses });
  const toasts: unknown[] = [];
  onTestFinished(toastStore.subscribe(({ toast }) => toasts.push(toast?.text)));
  await share.fill('25');
  await expect.element(share).toHaveValue('10');
  expect(toasts.filter(Boolean)).toEqual([]);
});

test.each([
  ['open for trading', 'DOGEUSDT'],
  ['not open for trading yet', 'MOVEUSDT'],
])(
  'lets a lead trader exclude a single contract that is %s, and add it again',
  async (_, symbol) => {
    await reloadSymbols('future');
    const { app } = await openSettings();
    const open = () => app.getByRole('button', { name: /^带单币对/ }).click();
    await open();
    await app.getByRole('button', { name: symbol }).click();
    await app.getByRole('button', { name: '确认' }).click();
    const fetchLeadSymbols = async () => (await fetchOwnLeaderProfile())?.orderPairs;
    await expect.poll(fetchLeadSymbols).not.toContain('ALL');
    const usdtContracts = [...loadedSymbols('future').values()].filter(
      ({ quote }) => quote === 'USDT',
    );
    expect(await fetchLeadSymbols()).toHaveLength(usdtContracts.length - 1);
    await open();
    await expect.element(app.getByRole('button', { name: symbol })).toBeVisible();
  },
);

test('hides a removed follower even if their copy has open positions', async () => {
  await exchange.beginScenario('copy near its end');
  await signInTo(exchange, EMAIL);
  const app = await openApp('/futuresCopyTradingMainScreen');
  await app.getByRole('button', { name: '我的' }).click();
  await app.getByRole('tab', { name: '跟随用户' }).click();
  const remove = app.getByRole('button', { name: '移除' });
  await remove.click();
  await app.getByRole('button', { name: '确认' }).click();
  await expect.element(app.getByText('移除成功')).toBeVisible();
  await expect.poll(() => remove.query()).toBeNull();
  // Wait until the list is reloaded.
  await new Promise((resolve) => setTimeout(resolve, 1500));
  expect(remove.query()).toBeNull();
});

test('keeps the application as typed when it is refused', async () => {
  await signInTo(exchange, EMAIL);
  await reloadSymbols('future');
  const app = await openApp('/futuresCopyApplyTraderStep2');
  const submit = app.getByRole('button', { name: '提交申请' });
  const nickName = app.getByRole('textbox', { name: '昵称' });
  await app.getByRole('checkbox').click();
  await nickName.fill('   ');
  await expect.element(app.getByText('*最多允许输入20个字符')).toBeVisible();
  await expect.element(submit).toBeDisabled();
  await nickName.fill('稳健');
  const responses = [{ path: '/follow/leader/apply', code: '110018', msg: '请先合仓：ETHUSDT' }];
  await exchange.beginScenario('default', { responses });
  await submit.click();
  await expect.element(app.getByText(/合仓.*ETHUSDT/s)).toBeVisible();
  await app.getByRole('button', { name: '取消' }).click();
  await expect.element(nickName).toHaveValue('稳健');
});

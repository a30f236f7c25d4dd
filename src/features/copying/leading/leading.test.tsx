import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { askOwnLeaderProfile } from '@/data/copying/leaders';
import { knownSymbols, reloadSymbols } from '@/data/markets';
import { provideNotice } from '@/net/http';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';
import { toastStore } from '@/ui-kit/Toast/showToast';
import { untilNextTap } from '@/ui-kit/testing/untilNextTap';

const EMAIL = 'second@tembix.test';

let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
});

/** Slowly: what is shown until then can be seen. */
const refuse = (path: string) =>
  exchange.begin('slow network', {
    milliseconds: 1500,
    answers: [{ path, code: '9', msg: '请稍后再试' }],
  });

async function openSettings() {
  await exchange.begin('copied trader', { amount: 0, profitShare: 10 });
  await signInTo(exchange, EMAIL);
  const app = await openApp('/futuresCopyTraderSetting');
  const share = app.getByRole('textbox', { name: '分润配置' });
  await expect.element(share).toHaveValue('10');
  return { app, share };
}

const savedShare = async () => (await askOwnLeaderProfile())?.profitShareRatio;

test('the last number typed is the share that holds, and an empty field is 0', async () => {
  const { share } = await openSettings();
  await exchange.begin('slow network', { milliseconds: 700 });
  await share.fill('5');
  // By now the first number is on its way.
  await new Promise((resolve) => setTimeout(resolve, 800));
  await share.fill('45');
  await expect.element(share).toHaveValue('30');
  await expect.poll(savedShare).toBe('30');
  await exchange.begin('default');
  await share.fill('');
  await expect.poll(savedShare).toBe('0');
  await expect.element(share).toHaveValue('0');
});

test('a number that was typed last follows the one before, however long that takes', async () => {
  const { app, share } = await openSettings();
  await exchange.begin('slow network', { milliseconds: 3500 });
  await share.fill('');
  await new Promise((resolve) => setTimeout(resolve, 800));
  await share.fill('20');
  // Of the first one, which was late, nothing is told any more.
  await expect
    .element(app.getByRole('status').getByText(/已完成/))
    .toHaveTextContent('分润比例 20%');
  await expect.poll(savedShare).toBe('20');
  await exchange.begin('default');
  await expect.element(share).toHaveValue('20');
});

test('what is refused goes back to what holds, and says why', async () => {
  const { app, share } = await openSettings();
  await refuse('/follow/leader/profit-share/update');
  await share.fill('25');
  await expect.element(app.getByText('请稍后再试')).toBeVisible();
  await expect.element(share).toHaveValue('10');

  await refuse('/follow/leader/settings/update');
  const aum = app.getByRole('switch', { name: 'AUM' });
  await aum.click();
  await expect.element(aum).not.toBeChecked();
  await expect.element(aum).toBeChecked();
  await exchange.begin('default');
  await untilNextTap();
  await aum.click();
  await expect.poll(async () => (await askOwnLeaderProfile())?.enableAum).toBe(false);
});

test('of a number that is refused for a reason told elsewhere no bare name is shown', async () => {
  const { share } = await openSettings();
  provideNotice(() => {});
  const answers = [{ path: '/follow/leader/profit-share/update', code: '40336' }];
  await exchange.begin('slow network', { milliseconds: 300, answers });
  const said: unknown[] = [];
  onTestFinished(toastStore.subscribe(({ toast }) => said.push(toast?.text)));
  await share.fill('25');
  await expect.element(share).toHaveValue('10');
  expect(said.filter(Boolean)).toEqual([]);
});

test.each([
  ['traded', 'DOGEUSDT'],
  ['still to come', 'MOVEUSDT'],
])(
  'who leads all contracts but one that is %s leads the rest, and can take it in again',
  async (_, symbol) => {
    await reloadSymbols('future');
    const { app } = await openSettings();
    const open = () => app.getByRole('button', { name: /^带单币对/ }).click();
    await open();
    await app.getByRole('button', { name: symbol }).click();
    await app.getByRole('button', { name: '确认' }).click();
    const led = async () => (await askOwnLeaderProfile())?.orderPairs;
    await expect.poll(led).not.toContain('ALL');
    const left = [...knownSymbols('future').values()].filter(({ quote }) => quote === 'USDT');
    expect(await led()).toHaveLength(left.length - 1);
    await open();
    await expect.element(app.getByRole('button', { name: symbol })).toBeVisible();
  },
);

test('whom a lead trader has removed is listed no longer, though his copy still holds something', async () => {
  await exchange.begin('copy near its end');
  await signInTo(exchange, EMAIL);
  const app = await openApp('/futuresCopyTradingMainScreen');
  await app.getByRole('button', { name: '我的' }).click();
  await app.getByRole('tab', { name: '跟随用户' }).click();
  const remove = app.getByRole('button', { name: '移除' });
  await remove.click();
  await app.getByRole('button', { name: '确认' }).click();
  await expect.element(app.getByText('移除成功')).toBeVisible();
  await expect.poll(() => remove.query()).toBeNull();
  // Nor once the exchange has listed him again.
  await new Promise((resolve) => setTimeout(resolve, 1500));
  expect(remove.query()).toBeNull();
});

test('an application that is refused stays as it was typed', async () => {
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
  const answers = [{ path: '/follow/leader/apply', code: '110018', msg: '请先合仓：ETHUSDT' }];
  await exchange.begin('default', { answers });
  await submit.click();
  await expect.element(app.getByText(/合仓.*ETHUSDT/s)).toBeVisible();
  await app.getByRole('button', { name: '取消' }).click();
  await expect.element(nickName).toHaveValue('稳健');
});

import { beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { openApp } from '@/app/testing/openApp';
import {
  type CopyTerms,
  fetchCopyPositions,
  fetchCopySettings,
  startCopyAction,
} from '@/data/copying/copies';
import { fetchLeaderProfile } from '@/data/copying/leaders';
import { reloadSymbols } from '@/data/markets';
import { push } from '@/navigation';
import { holdResponse } from '@/net/http/testing/holdResponse';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';
import { UserLeftError } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { avoidDoubleTap } from '@/ui-kit/testing/avoidDoubleTap';
import { openLeaderPage } from '../copyTradingTab';

const LEADER = '10000002';

let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  await exchange.beginScenario('copied trader', { amount: '1000' });
  await signInTo(exchange);
  await reloadSymbols('future');
});

const openCopy = () => openApp(`/futuresCopierCurrentCopyDetailsScreen?uid=${LEADER}`);

test('asks again before ending a copy if it has opened positions since the first question', async () => {
  const app = await openCopy();
  await app.getByRole('button', { name: '取消跟单' }).click();
  await expect.element(app.getByText('请确认是否取消跟随该带单员')).toBeVisible();
  await exchange.beginScenario('copy near its end');
  await app.getByRole('button', { name: '确认' }).click();
  await expect.element(app.getByText(/剩余仓位将立即以市价平仓/)).toBeVisible();
  await app.getByRole('button', { name: '取消', exact: true }).click();
  expect((await fetchLeaderProfile(LEADER))?.isFollowed).toBe(true);
});

test('lets the user end a copy even if its positions load slowly, and retry after an error', async () => {
  const app = await openCopy();
  const end = app.getByRole('button', { name: '取消跟单' });
  await expect.element(end).toBeVisible();
  await exchange.beginScenario('slow network', { milliseconds: 8000 });
  await end.click();
  const question = app.getByText(/剩余仓位将立即以市价平仓/);
  await expect.element(question, { timeout: 7000 }).toBeVisible();
  const errorResponse = { path: '/follow/follower/cancel', status: 502 };
  await exchange.beginScenario('default', { responses: [errorResponse] });
  await app.getByRole('button', { name: '确认' }).click();
  await expect.element(app.getByText(/正在确认/)).toBeVisible();
  await exchange.beginScenario('default');
  await avoidDoubleTap();
  await end.click();
  await app.getByRole('button', { name: '确认' }).click();
  await expect.poll(async () => (await fetchLeaderProfile(LEADER))?.isFollowed).toBe(false);
});

test('links the outcome of a new copy to that copy, or to the lead trader if there is none', async () => {
  const app = await openApp('/futuresCopyTradingMainScreen');
  const { openRecords } = startCopyAction(
    { leaderUid: LEADER, followPairs: [] } as unknown as CopyTerms,
    [],
  ).lookUp;
  openRecords?.([]);
  await expect.element(app.getByRole('button', { name: '编辑跟单' })).toBeVisible();
  await exchange.beginScenario('stopped trader');
  await exchange.beginScenario('copied trader', { amount: 0 });
  openRecords?.([]);
  await expect.element(app.getByRole('button', { name: '立即跟单' })).toBeVisible();
  // Nothing opens if the user has gone to another page.
  const opened = openRecords?.([]);
  void push('/futuresCopyTradingMainScreen');
  await expect(opened).rejects.toThrow(UserLeftError);
});

test('hides the outdated number of copies after the user has started the first one', async () => {
  await exchange.beginScenario('stopped trader');
  await exchange.beginScenario('copied trader', { amount: 0 });
  const app = await openApp('/futuresCopyTradingMainScreen');
  await app.getByText('我的', { exact: true }).click();
  await expect.element(app.getByText('当前跟随 (0)')).toBeVisible();
  void push('/futuresCopierEditCopyScreen', { uid: LEADER });
  await app.getByPlaceholder('请输入跟单金额').fill('200');
  await app.getByRole('checkbox').last().click();
  const respond = holdResponse('contract/current/list');
  await app.getByRole('button', { name: '立即跟单' }).last().click();
  await expect.element(app.getByText('当前跟随 (--)')).toBeVisible();
  respond();
  await expect.element(app.getByText('当前跟随 (1)')).toBeVisible();
});

test('lets a removed follower end the copy while it has open positions', async () => {
  await exchange.beginScenario('copy near its end');
  await exchange.beginScenario('removed follower');
  const app = await openCopy();
  await expect.element(app.getByText(/带单员已将您移除/)).toBeVisible();
  await app.getByRole('button', { name: '取消跟单' }).click();
  await app.getByRole('button', { name: '确认' }).click();
  await expect.poll(async () => (await fetchCopyPositions(LEADER)).length).toBe(0);
});

test("lets the user close a copy's positions when its settings fail to load", async () => {
  await exchange.beginScenario('copy near its end');
  const errorResponse = { path: '/follow/follower/query-info', status: 502, times: 99 };
  await exchange.beginScenario('default', { responses: [errorResponse] });
  const app = await openCopy();
  await app.getByRole('tab', { name: '当前跟单' }).click();
  await expect.element(app.getByRole('button', { name: '市价全平' }).first()).toBeVisible();
});

test("doesn't let a removed follower add money", async () => {
  await exchange.beginScenario('copy near its end');
  await exchange.beginScenario('removed follower');
  const app = await openApp(`/futuresCopierEditCopyScreen?uid=${LEADER}`);
  await expect.element(app.getByText(/带单员已将您移除/)).toBeVisible();
  await expect.element(app.getByRole('button', { name: '更新' })).toBeVisible();
  await expect.element(app.getByRole('button', { name: '调整' })).not.toBeInTheDocument();
  // The form for an existing copy must not turn into the form for a new one.
  await exchange.beginScenario('stopped trader');
  await expect.element(app.getByText(/该跟单已结束/)).toBeVisible();
});

test('shows no form for a new copy until it is known whether an old one is still ending', async () => {
  await exchange.beginScenario('copy near its end');
  await exchange.beginScenario('removed follower');
  const errorResponse = { path: '/follow/follower/contract/current/list', code: '9', times: 99 };
  await exchange.beginScenario('default', { responses: [errorResponse] });
  const app = await openApp(`/futuresCopierEditCopyScreen?uid=${LEADER}`);
  await expect.element(app.getByRole('button', { name: '重新加载' })).toBeVisible();
  await expect.element(app.getByRole('button', { name: '立即跟单' })).not.toBeInTheDocument();
  await exchange.beginScenario('default');
  await expect.element(app.getByRole('button', { name: '更新' })).toBeVisible();
});

test('offers to reload the settings of a copy if the exchange sends none', async () => {
  const noSettings = { path: '/follow/follower/query-info', code: '0', data: null, times: 99 };
  await exchange.beginScenario('default', { responses: [noSettings] });
  const app = await openApp(`/futuresCopierEditCopyScreen?uid=${LEADER}`);
  const retry = app.getByRole('button', { name: '重新加载' });
  await expect.element(retry).toBeVisible();
  await exchange.beginScenario('default');
  await retry.click();
  await expect.element(app.getByRole('button', { name: '更新' })).toBeVisible();
});

test("doesn't overwrite settings that were changed elsewhere while the form was open", async () => {
  const app = await openApp(`/futuresCopierEditCopyScreen?uid=${LEADER}`);
  const update = app.getByRole('button', { name: '更新' });
  await expect.element(update).toBeVisible();
  await exchange.beginScenario('copy near its end');
  await update.click();
  await expect.element(app.getByText(/刚刚在别处被更改/)).toBeVisible();
  await app.getByRole('button', { name: '高级配置' }).click();
  await expect.element(app.getByRole('textbox', { name: '止损比例' })).toHaveValue('20');
});

test('locks the form while an update is pending, and closes it on success', async () => {
  const app = await openApp(`/futuresCopierEditCopyScreen?uid=${LEADER}`);
  await app.getByRole('button', { name: '高级配置' }).click();
  const stopLoss = app.getByRole('textbox', { name: '止损比例' });
  await stopLoss.fill('40');
  const respond = holdResponse('/follow/follower/update');
  await app.getByRole('button', { name: '更新' }).click();
  await expect.element(app.getByText(/正在确认/)).toBeVisible();
  await userEvent.keyboard('8');
  await expect.element(stopLoss).toHaveValue('40');
  respond();
  await expect.element(stopLoss).not.toBeInTheDocument();
  expect(Number((await fetchCopySettings(LEADER))?.stopLossRatio)).toBe(40);
});

test('confirms that all contracts are copied again, even if the response is missing', async () => {
  const app = await openApp(`/futuresCopierEditCopyScreen?uid=${LEADER}`);
  const sheet = app.getByRole('dialog', { name: '选择跟单交易币对' });
  const open = async () => {
    await app.getByRole('button', { name: '高级配置' }).click();
    await app.getByRole('button', { name: '选择跟单交易币对' }).click();
  };
  const update = async () => {
    await sheet.getByRole('button', { name: 'MOVEUSDT' }).click();
    await sheet.getByRole('button', { name: '确认' }).click();
    await app.getByRole('button', { name: '更新' }).click();
  };
  const fetchCopiedPairs = async () => (await fetchCopySettings(LEADER))?.followPairs;
  const successMessage = app.getByRole('status').getByText(/修改成功/);
  await open();
  await sheet.getByRole('switch').click();
  await update();
  await expect.poll(fetchCopiedPairs).not.toContain('MOVEUSDT');
  await expect.element(successMessage).toBeVisible();
  await expect.element(successMessage).not.toBeInTheDocument();

  await exchange.beginScenario('lost answers', { path: '/follow/follower/update' });
  void push('/futuresCopierEditCopyScreen', { uid: LEADER });
  await open();
  await update();
  await expect.element(successMessage).toBeVisible();
  expect(await fetchCopiedPairs()).toContain('MOVEUSDT');
});

/** Fills in the form for a new copy, but doesn't send it. */
async function fillInNewCopy() {
  await exchange.beginScenario('stopped trader');
  await exchange.beginScenario('copied trader', { amount: 0 });
  const app = await openApp('/futuresCopyTradingMainScreen');
  await expect.element(app.getByRole('button', { name: '跟单人数' })).toBeVisible();
  void openLeaderPage(LEADER);
  await app.getByRole('button', { name: '立即跟单' }).click();
  await app.getByRole('textbox', { name: '跟单金额' }).fill('50');
  await app.getByRole('checkbox').click();
  return { app, start: app.getByRole('button', { name: '立即跟单' }).last() };
}

test('keeps the form for a new copy if a copy of the same lead trader is started elsewhere', async () => {
  const { app } = await fillInNewCopy();
  const amount = app.getByRole('textbox', { name: '跟单金额' });
  await exchange.beginScenario('copied trader', { amount: '1000' });
  await app.getByRole('button', { name: '划转' }).click();
  await expect.element(amount).not.toBeInTheDocument();
  history.back();
  await expect.element(amount).toBeVisible();
  // Wait until the page has received that the lead trader is already copied.
  await new Promise((resolve) => setTimeout(resolve, 1000));
  await expect.element(amount).toHaveValue('50');
});

test('keeps the list of lead traders as it was if the user leaves a pending new copy, and shows the outcome', async () => {
  const { app, start } = await fillInNewCopy();
  const respond = holdResponse('/follow/follower/apply');
  await avoidDoubleTap();
  await start.click();
  await expect.element(app.getByText(/正在确认/)).toBeVisible();
  await app.getByRole('dialog').getByRole('button', { name: '返回' }).click();
  await expect.element(app.getByRole('textbox')).not.toBeInTheDocument();
  await avoidDoubleTap();
  history.back();
  const leaderList = app.getByRole('button', { name: '跟单人数' });
  await expect.element(leaderList).toBeVisible();
  respond();
  await expect.element(app.getByText(/跟单成功/)).toBeVisible();
  await expect.element(leaderList).toBeVisible();
});

test('checks the amount of a new copy, and asks for consent again if the profit share has changed', async () => {
  await exchange.beginScenario('stopped trader');
  await exchange.beginScenario('copied trader', { amount: 0, profitShare: 0 });
  const app = await openApp(`/futuresCopierEditCopyScreen?uid=${LEADER}`);
  const amount = app.getByRole('textbox', { name: '跟单金额' });
  const [agreement, start] = [
    app.getByRole('checkbox'),
    app.getByRole('button', { name: '立即跟单' }),
  ];
  await amount.fill('49.99');
  await expect.element(app.getByText('请输入50.00~200,000.00')).toBeVisible();
  await amount.fill('20000');
  await expect.element(app.getByText('余额不足')).toBeVisible();
  await amount.fill('50');
  await agreement.click();
  await exchange.beginScenario('copied trader', { amount: 0, profitShare: 30 });
  await start.click();
  await expect.element(app.getByText(/分润比例现为 30%/)).toBeVisible();
  await expect.element(agreement).not.toBeChecked();
  expect((await fetchLeaderProfile(LEADER))?.isFollowed).toBe(false);
  await agreement.click();
  await avoidDoubleTap();
  await start.click();
  await expect.poll(async () => (await fetchLeaderProfile(LEADER))?.isFollowed).toBe(true);
});

test('shows that a copy has ended while its page was open, and removes the edit button', async () => {
  const app = await openCopy();
  const edit = app.getByRole('button', { name: '编辑跟单' });
  await expect.element(edit).toBeVisible();
  await exchange.beginScenario('stopped trader');
  await expect.element(app.getByText(/该跟单已结束/)).toBeVisible();
  await expect.element(edit).not.toBeInTheDocument();
});

test('moves a copy to the history when it ends', async () => {
  const app = await openApp('/futuresCopyTradingMainScreen');
  await app.getByRole('button', { name: '我的' }).click();
  await expect.element(app.getByRole('tab', { name: '当前跟随 (1)' })).toBeVisible();
  await exchange.beginScenario('stopped trader');
  const noCurrentCopies = app.getByRole('tab', { name: '当前跟随 (0)' });
  await expect.element(noCurrentCopies).toBeVisible();
  await expect.element(app.getByRole('tab', { name: /\(1\)$/ })).toBeVisible();
});

test('lets the user take money out of a copy when its positions fail to load', async () => {
  const path = '/follow/follower/contract/current/position';
  await exchange.beginScenario('default', { responses: [{ path, code: '9', times: 99 }] });
  const app = await openApp(`/futuresCopierEditCopyScreen?uid=${LEADER}`);
  await app.getByRole('button', { name: '调整' }).click();
  await app.getByRole('tab', { name: '减少金额' }).click();
  await app.getByRole('textbox', { name: '请输入减少金额' }).fill('400');
  await app.getByRole('button', { name: '确认减少' }).click();
  await expect.element(app.getByText('600.00 USDT')).toBeVisible();
});

test('ends a copy from its edit page, and closes the page', async () => {
  const app = await openCopy();
  await app.getByRole('button', { name: '编辑跟单' }).click();
  const update = app.getByRole('button', { name: '更新' });
  await expect.element(update).toBeVisible();
  await app.getByRole('button', { name: '取消跟单' }).last().click();
  await app.getByRole('button', { name: '确认' }).click();
  await expect.element(update).not.toBeInTheDocument();
  expect((await fetchLeaderProfile(LEADER))?.isFollowed).toBe(false);
});

import { beforeEach, expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { askLeaderProfile } from '@/data/copying/leaders';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';

const LEADER = '10000002';

let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  await exchange.begin('copied trader', { amount: '1000' });
  await signInTo(exchange);
});

const openCopy = () => openApp(`/futuresCopierCurrentCopyDetailsScreen?uid=${LEADER}`);

test('whoever ends a copy hears of what it has opened since he was asked', async () => {
  const app = await openCopy();
  await app.getByRole('button', { name: '取消跟单' }).click();
  await expect.element(app.getByText('请确认是否取消跟随该带单员')).toBeVisible();
  await exchange.begin('copy near its end');
  await app.getByRole('button', { name: '确认' }).click();
  await expect.element(app.getByText(/剩余仓位将立即以市价平仓/)).toBeVisible();
  await app.getByRole('button', { name: '取消', exact: true }).click();
  expect((await askLeaderProfile(LEADER))?.isFollowed).toBe(true);
});

test('a copy that has ended meanwhile says so, and can’t be changed any more', async () => {
  const app = await openCopy();
  const edit = app.getByRole('button', { name: '编辑跟单' });
  await expect.element(edit).toBeVisible();
  await exchange.begin('stopped trader');
  await expect.element(app.getByText(/该跟单已结束/), { timeout: 15_000 }).toBeVisible();
  await expect.element(edit).not.toBeInTheDocument();
});

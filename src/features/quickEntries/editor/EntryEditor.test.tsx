import { beforeEach, expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { holdResponse } from '@/net/http/testing/holdResponse';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';

let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  await signInTo(exchange);
});

test('shows no error if the reset succeeds but its response is missing', async () => {
  const app = await openApp('/quickEntryEdit');
  const button = (name: string) => app.getByRole('button', { name, exact: true });
  await button('移除提现').click();
  await exchange.beginScenario('lost answers', { path: '/operations/api/app_kingkong/user/reset' });
  await button('重置').click();
  await app.getByRole('dialog').getByRole('button', { name: '取消' }).click();
  await expect.element(button('移除提现')).not.toBeInTheDocument();
  await button('重置').click();
  await button('确认').click();
  await expect.element(button('移除提现')).toBeVisible();
  await expect.element(app.getByText('网络异常, 请稍后重试!')).not.toBeInTheDocument();
});

test('ignores edits while the selection is being saved, and lets the user leave without confirming', async () => {
  const app = await openApp('/quickEntryEdit');
  const button = (name: string) => app.getByRole('button', { name, exact: true });
  await button('移除提现').click();
  const release = holdResponse('entryIds');
  await button('完成').click();
  await expect.element(app.getByText('正在确认：首页快捷入口')).toBeVisible();
  await button('移除充币').click({ force: true });
  await expect.element(button('移除充币')).toBeVisible();
  await button('取消').click({ force: true });
  await expect.element(button('移除充币')).not.toBeInTheDocument();
  release();
  await expect.element(app.getByText('首页快捷入口：已完成。')).toBeVisible();
});

test("doesn't open the editor with cached shortcuts while the exchange can't send the current ones", async () => {
  const path = '/operations/api/app_kingkong/user/catalog';
  const app = await openApp('/quickEntry');
  await expect.element(app.getByRole('button', { name: '编辑' })).toBeVisible();
  await exchange.beginScenario('default', {
    responses: [{ path, code: '9', msg: '稍后再来', times: 99 }],
  });
  await app.getByRole('button', { name: '编辑' }).click();
  await expect.element(app.getByText('稍后再来')).toBeVisible();
  await exchange.beginScenario('default');
  await app.getByRole('button', { name: '重新加载' }).click();
  await expect.element(app.getByRole('button', { name: '移除提现' })).toBeVisible();
});

test("lets users open and edit their own shortcuts even if the configuration for all users can't be loaded", async () => {
  const path = '/operations/api/app/common/app_config_data_v7';
  await exchange.beginScenario('default', {
    responses: [{ path, code: '9', msg: '稍后再来', times: 99 }],
  });
  const app = await openApp('/quickEntry');
  await expect.element(app.getByRole('button', { name: '提现' }).first()).toBeVisible();
  await app.getByRole('button', { name: '编辑' }).click();
  const withdrawal = app.getByRole('button', { name: '移除提现' });
  await withdrawal.click();
  // When the user returns from another app, the configuration is requested again. The unsaved edits
  // must stay.
  performance.clearResourceTimings();
  dispatchEvent(new Event('visibilitychange'));
  const loadedUrls = () => performance.getEntriesByType('resource').map(({ name }) => name);
  await expect.poll(loadedUrls).toContainEqual(expect.stringContaining(path));
  await expect.element(app.getByRole('button', { name: '移除充币' })).toBeVisible();
  await expect.element(withdrawal).not.toBeInTheDocument();
  const reset = async () => {
    await app.getByRole('button', { name: '重置' }).click();
    await app.getByRole('button', { name: '确认' }).click();
  };
  await reset();
  await expect.element(withdrawal).toBeVisible();
  // After a 502 the exchange may not have received the request, so a dialog reports that the
  // outcome is unknown.
  const responses = [{ path: '/operations/api/app_kingkong/user/reset', status: 502 }];
  await exchange.beginScenario('default', { responses });
  await reset();
  await expect.element(app.getByRole('dialog', { name: '首页快捷入口' })).toBeVisible();
});

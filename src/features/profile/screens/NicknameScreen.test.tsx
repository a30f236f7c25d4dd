import { beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { openApp } from '@/app/testing/openApp';
import { currentLocation, push } from '@/navigation';
import { holdResponse } from '@/net/http/testing/holdResponse';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';

const PATH = '/spot/api/user/nickname_update';

let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  await signInTo(exchange);
});

async function typeNickname(name: string) {
  const app = await openApp('/userNickEdit');
  await app.getByPlaceholder('请填写昵称').fill(name);
  return { app, submit: app.getByRole('button', { name: '提交' }) };
}

test('reports success if the nickname was changed but the response is missing', async () => {
  const { app, submit } = await typeNickname('Satoshi');
  await exchange.beginScenario('lost answers', { path: PATH });
  await submit.click();
  await expect.element(app.getByText('修改成功')).toBeVisible();
});

test('sends the nickname once on a double tap, as the exchange would refuse the second request', async () => {
  const { app, submit } = await typeNickname('Nakamoto');
  await userEvent.dblClick(submit);
  await expect.element(app.getByText('修改成功')).toBeVisible();
});

test('stays on the page that the user has opened while the nickname was being saved', async () => {
  const { app, submit } = await typeNickname('Hal');
  const deliverResponse = holdResponse(PATH);
  await submit.click();
  await expect.element(app.getByText('正在确认：个人资料')).toBeVisible();
  void push('/settings');
  deliverResponse();
  await expect.element(app.getByText(/^个人资料（.+）：修改成功$/)).toBeVisible();
  expect(currentLocation()).toBe('/settings');
});

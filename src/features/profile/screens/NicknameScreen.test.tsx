import { beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { openApp } from '@/app/testing/openApp';
import { currentLocation, push } from '@/navigation';
import { holdAnswer } from '@/net/http/testing/holdAnswer';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';

const PATH = '/spot/api/user/nickname_update';

let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  await signInTo(exchange);
});

async function type(name: string) {
  const app = await openApp('/userNickEdit');
  await app.getByPlaceholder('请填写昵称').fill(name);
  return { app, submit: app.getByRole('button', { name: '提交' }) };
}

test('a name whose answer is lost is no failure', async () => {
  const { app, submit } = await type('Satoshi');
  await exchange.begin('lost answers', { path: PATH });
  await submit.click();
  await expect.element(app.getByText('修改成功')).toBeVisible();
});

test('two taps are one change, which the second one can’t turn into a refusal', async () => {
  const { app, submit } = await type('Nakamoto');
  await userEvent.dblClick(submit);
  await expect.element(app.getByText('修改成功')).toBeVisible();
});

test('who has gone on to another page before the answer is there stays there', async () => {
  const { app, submit } = await type('Hal');
  const letCome = holdAnswer(PATH);
  await submit.click();
  await expect.element(app.getByText('正在确认：个人资料')).toBeVisible();
  void push('/settings');
  letCome();
  await expect.element(app.getByText(/^个人资料（.+）：修改成功$/)).toBeVisible();
  expect(currentLocation()).toBe('/settings');
});

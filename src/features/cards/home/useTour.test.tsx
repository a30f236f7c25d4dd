import { expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { pop, push } from '@/navigation';
import { holdResponse } from '@/net/http/testing/holdResponse';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';

test('shows the tour even if the user left the page before the exchange reported the first visit', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await exchange.beginScenario('identity passed');
  await signInTo(exchange);
  const app = await openApp('/settings');
  const release = holdResponse('getVisitRecord');
  void push('/zIzavHomePage');
  await expect.element(app.getByRole('button', { name: '申请一张卡' }).last()).toBeVisible();
  pop();
  await expect.element(app.getByRole('heading', { name: '设置' })).toBeVisible();
  release();
  void push('/zIzavHomePage');
  await expect.element(app.getByText('申请一张卡，开启您的数字支付之旅')).toBeVisible();
});

import { expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';

test('shows an error until the exchange responds again, then loads the deposits automatically', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange);
  const responses = [{ path: '/spot/api/record/new_deposit_list', status: 502, times: 99 }];
  await exchange.beginScenario('many payments', { responses });
  const app = await openApp('/dwRecordsScreen');
  const retry = app.getByRole('button', { name: '重新加载' });
  await expect.element(retry).toBeVisible();
  const retryElement = retry.element();
  // The automatic retries that fail meanwhile must not replace the displayed error.
  await new Promise((resolve) => setTimeout(resolve, 4500));
  expect(retryElement.isConnected).toBe(true);
  await exchange.beginScenario('default');
  await expect.element(app.getByText('+45', { exact: true })).toBeVisible();
});

test.each([
  ['/dwRecordsScreen', '+45'],
  ['/assetsTransaction?type=futures', '+3,000'],
])("%s hides records that can't be read, and shows the others", async (page, amount) => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange);
  await exchange.beginScenario('many payments');
  await exchange.beginScenario('broken records');
  const app = await openApp(page);
  await expect.element(app.getByText(amount, { exact: true })).toBeVisible();
  expect(app.getByRole('button', { name: '--' }).elements()).toHaveLength(0);
});

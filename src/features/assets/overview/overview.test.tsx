import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { anything } from '@/lib/read';
import { post } from '@/net/http';
import { openExchange } from '@/net/http/testing/openExchange';
import { AccountView } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import '@/ui-kit/styles.css';
import { OverviewPage } from './OverviewPage';

let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  await signInTo(exchange);
});

/** Each request whose address holds this, until the answer is called. */
function fail(path: string) {
  const { fetch } = window;
  const failing = vi
    .spyOn(window, 'fetch')
    .mockImplementation((input, init) =>
      String(input).includes(path)
        ? Promise.resolve(new Response('', { status: 500 }))
        : fetch(input, init),
    );
  return () => failing.mockRestore();
}

const open = () =>
  render(
    <AccountView>
      <OverviewPage />
    </AccountView>,
  );

test('where the sum of all accounts is missing, the rest can be used, and nobody is called poor', async () => {
  const mend = fail('total_account_balance');
  await open();
  await expect.element(page.getByRole('button', { name: '重新加载' })).toBeVisible();
  await expect.element(page.getByRole('button', { name: '充币' })).toBeVisible();
  await expect.element(page.getByText('12,500.50', { exact: true })).toBeVisible();
  expect(page.getByText('添加资金').query()).toBeNull();

  mend();
  await expect.element(page.getByRole('heading', { name: '资产分布' })).toBeVisible();
});

test('where neither the sum nor the coins come, one message and one button stand for both', async () => {
  const mend = fail('account_balance');
  await open();
  const again = page.getByRole('button', { name: '重新加载' });
  await expect.element(again).toBeVisible();
  expect(again.elements()).toHaveLength(1);
  await expect.element(page.getByRole('button', { name: '充币' })).toBeVisible();

  mend();
  await again.click();
  await expect.element(page.getByRole('heading', { name: '资产分布' })).toBeVisible();
  await expect.element(page.getByText('12,500.50', { exact: true })).toBeVisible();
});

test('money counts where it lies, also while nobody knows which accounts the user has', async () => {
  await exchange.begin('earn');
  await post('/spot/api/contract/co_transfer', {
    body: { transferType: 'wallet_to_earn', coinSymbol: 'USDT', amount: 500 },
    read: anything,
  });
  const mend = fail('/api/earn/');
  await open();
  await expect.element(page.getByRole('button', { name: /^理财账户 ?[\d.]+%/ })).toBeVisible();
  mend();
});

test('the coins of who has nothing aren’t asked for again and again', async () => {
  const path = '/spot/api/finance/total_account_balance';
  await exchange.begin('default', { answers: [{ path, code: '0', data: {}, times: 99 }] });
  const asked = vi.spyOn(window, 'fetch');
  const timesAsked = (part: string) =>
    asked.mock.calls.filter(([address]) => String(address).includes(part)).length;
  await open();
  await expect.element(page.getByText('添加资金')).toBeVisible();
  await expect.poll(() => timesAsked(path)).toBe(3);
  expect(timesAsked('v4/account_balance')).toBe(1);
});

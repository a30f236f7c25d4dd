import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { openExchange } from '@/net/http/testing/openExchange';
import { AccountView } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import '@/ui-kit/styles.css';
import { OverviewPage } from './OverviewPage';

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  await signInTo(await openExchange());
});

test('where the sum of all accounts is missing, the rest can be used, and nobody is called poor', async () => {
  const { fetch } = window;
  const failing = vi
    .spyOn(window, 'fetch')
    .mockImplementation((input, init) =>
      String(input).includes('total_account_balance')
        ? Promise.resolve(new Response('', { status: 500 }))
        : fetch(input, init),
    );
  await render(
    <AccountView>
      <OverviewPage />
    </AccountView>,
  );
  await expect.element(page.getByRole('button', { name: '重新加载' })).toBeVisible();
  await expect.element(page.getByRole('button', { name: '充币' })).toBeVisible();
  await expect.element(page.getByText('12,500.50', { exact: true })).toBeVisible();
  expect(page.getByText('添加资金').query()).toBeNull();

  failing.mockRestore();
  await expect.element(page.getByRole('heading', { name: '资产分布' })).toBeVisible();
});

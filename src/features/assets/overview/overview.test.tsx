/*
 * Renders the assets overview in a browser against a test exchange and checks what stays on screen
 * when balance requests fail or bring no funds. Before each test an exchange is opened and signed
 * in to; `exchange` is shared so that a test can begin another scenario. Failures come from
 * replacing `window.fetch`, so they must be set up before the page is opened, and the returned
 * function decides when loading can succeed again.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { anything } from '@/lib/read';
import { post } from '@/net/http';
import { openExchange } from '@/net/http/testing/openExchange';
import { SessionBoundary } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import '@/ui-kit/styles.css';
import { OverviewPage } from './OverviewPage';

let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  await signInTo(exchange);
});

/** Makes all requests fail whose URL contains `path`, until the returned function is called. */
function failRequests(path: string) {
  // Keeps the function that was in place before the spy: calling `window.fetch` inside the mock
  // would call the mock again without end.
  const { fetch } = window;
  const fetchSpy = vi
    .spyOn(window, 'fetch')
    .mockImplementation((input, init) =>
      String(input).includes(path)
        ? Promise.resolve(new Response('', { status: 500 }))
        : fetch(input, init),
    );
  return () => fetchSpy.mockRestore();
}

const open = () =>
  render(
    <SessionBoundary>
      <OverviewPage />
    </SessionBoundary>,
  );

test("stays usable if the total can't be loaded, and doesn't show the page for users without funds", async () => {
  // The coins are loaded from `v4/account_balance`, which doesn't contain this text, so they still
  // arrive.
  const endFailure = failRequests('total_account_balance');
  await open();
  await expect.element(page.getByRole('button', { name: '重新加载' })).toBeVisible();
  await expect.element(page.getByRole('button', { name: '充币' })).toBeVisible();
  await expect.element(page.getByText('12,500.50', { exact: true })).toBeVisible();
  expect(page.getByText('添加资金').query()).toBeNull();

  // No button is pressed after this: the heading has to appear through the page's own reload of
  // the total.
  endFailure();
  await expect.element(page.getByRole('heading', { name: '资产分布' })).toBeVisible();
});

test('shows one error message and one retry button if neither the total nor the coins can be loaded', async () => {
  // This shorter text is part of both `total_account_balance` and `v4/account_balance`, so both
  // requests fail.
  const endFailure = failRequests('account_balance');
  await open();
  const retryButton = page.getByRole('button', { name: '重新加载' });
  await expect.element(retryButton).toBeVisible();
  expect(retryButton.elements()).toHaveLength(1);
  await expect.element(page.getByRole('button', { name: '充币' })).toBeVisible();

  endFailure();
  await retryButton.click();
  await expect.element(page.getByRole('heading', { name: '资产分布' })).toBeVisible();
  await expect.element(page.getByText('12,500.50', { exact: true })).toBeVisible();
});

test('shows an account with funds even while it is unknown which accounts the user has', async () => {
  await exchange.beginScenario('earn');
  await post('/spot/api/contract/co_transfer', {
    body: { transferType: 'wallet_to_earn', coinSymbol: 'USDT', amount: 500 },
    read: anything,
  });
  const endFailure = failRequests('/api/earn/');
  await open();
  // The pattern demands a percentage after the name, so an account button without its share
  // wouldn't match.
  await expect.element(page.getByRole('button', { name: /^理财账户 ?[\d.]+%/ })).toBeVisible();
  endFailure();
});

test('loads the coins only once for a user without funds', async () => {
  const path = '/spot/api/finance/total_account_balance';
  await exchange.beginScenario('default', {
    responses: [{ path, code: '0', data: {}, times: 99 }],
  });
  // Without a mock implementation the spy passes calls on and merely records them.
  const fetchSpy = vi.spyOn(window, 'fetch');
  const countRequests = (part: string) =>
    fetchSpy.mock.calls.filter(([url]) => String(url).includes(part)).length;
  await open();
  await expect.element(page.getByText('添加资金')).toBeVisible();
  // The total is reloaded every few seconds. The coins aren't, because they aren't displayed.
  await expect.poll(() => countRequests(path)).toBe(3);
  // The total has been requested three times by now, so coins reloaded along with it would give a
  // higher count.
  expect(countRequests('v4/account_balance')).toBe(1);
});

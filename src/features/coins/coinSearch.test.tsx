/*
 * Drives the coin search page inside the whole app, with an exchange opened and signed in to anew
 * before each test. A test that needs an unusual answer calls `beginScenario` before `open`, so
 * that the page's first requests already get it. The checks then go through what the user sees, or
 * through `location.pathname` where a choice leads to another page.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { push } from '@/navigation';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';

let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  await signInTo(exchange);
});

/**
 * Waits for the BTC row before it returns, so the tests act on a loaded list. Without that, a
 * check that a coin is absent could pass just because nothing is displayed yet.
 */
async function open(purpose: string) {
  const app = await openApp(`/assetSearch?selectType=${purpose}`);
  const search = (text: string) => app.getByRole('searchbox').fill(text);
  const coin = (name: RegExp) => app.getByRole('button', { name });
  await expect.element(coin(/^BTC/)).toBeVisible();
  return { app, search, coin };
}

test('disables paused coins, and lists recently chosen coins', async () => {
  const { app, search, coin } = await open('deposit');
  await search('lt');
  await expect.element(app.getByText('暂停充值')).toBeVisible();
  await expect.element(coin(/^LTC/)).toBeDisabled();
  await search('');
  await coin(/^BTC/).click();
  await expect.poll(() => location.pathname).toBe('/depositTabScreen');
  // Opens the search a second time, as `LastCoins` reads the stored names when it is mounted. BTC
  // was stored by the click above, before the deposit page opened.
  void push('/assetSearch', { selectType: 'deposit' });
  await expect.element(app.getByText('历史记录')).toBeVisible();
});

test("uses the coins' own switches if the list of open coins fails to load", async () => {
  // Once the request has failed there is no set of open coins, so `openCoins.data?.has(…) ?? true`
  // is true and `isSwitchedOn` alone decides.
  const responses = [{ path: '/spot/api/transaction/deposit/coins', code: '5', times: 9 }];
  await exchange.beginScenario('default', { responses });
  const { coin } = await open('deposit');
  await expect.element(coin(/^BTC/)).toBeEnabled();
});

test('offers only coins with a balance for withdrawal', async () => {
  const { search, coin } = await open('withdraw');
  await search('n');
  expect(coin(/^LINK/).query()).toBeNull();
});

test('closes the coin search too if withdrawals are locked', async () => {
  const path = '/spot/api/finance/check_user_withdraw_locked';
  await exchange.beginScenario('default', {
    responses: [{ path, code: '101169', msg: '提现已冻结', times: 9 }],
  });
  const { app, coin } = await open('withdraw');
  await coin(/^BTC/).click();
  // Closing the dialog must also end the search page: `push` resolves to `locked`, and `choose`
  // then calls `close`.
  await app.getByRole('dialog').getByRole('button', { name: '返回', exact: true }).click();
  await expect.poll(() => location.pathname).toBe('/main');
});

test('offers coins for deposit to users without a balance, even if the exchange lists only held coins', async () => {
  const path = '/spot/api/finance/v4/account_balance';
  // With no held coins in the answer, the BTC row can only come from the list of all coins that
  // `useCoinChoices` passes to `allCoinBalances`.
  const response = { path, code: '0', data: { allCoinMap: {} }, times: 99 };
  await exchange.beginScenario('default', { responses: [response] });
  const { coin } = await open('deposit');
  await expect.element(coin(/^BTC/)).toBeEnabled();
});

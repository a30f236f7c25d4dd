import { useQueryClient } from '@tanstack/react-query';
import { beforeEach, expect, test, vi } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { openExchange } from '@/net/http/testing/openExchange';
import { completeSignIn, SessionBoundary, saveCurrentAccount, savedAccounts } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import {
  balanceQueries,
  coinBalancesKey,
  reloadBalances,
  useAccountTotals,
  useCoinBalance,
  useLiveBalances,
  useReloadBalances,
  useSpotBalances,
} from '.';

let exchange: Awaited<ReturnType<typeof openExchange>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  exchange = await openExchange();
  await signInTo(exchange);
});

async function open() {
  const { result } = await renderHook(
    () => {
      useLiveBalances('spot');
      return {
        coins: useCoinBalance('SOL')?.normalBalance,
        total: useAccountTotals().data?.totalbalanceUsdt,
        reload: useReloadBalances(),
      };
    },
    { wrapper: SessionBoundary },
  );
  return result;
}

test('updates displayed balances regularly, and immediately on request', async () => {
  const hook = await open();
  await expect.poll(() => hook.current.coins).toBe('35.2');
  await exchange.giveFunds('SOL', '0.00000001');
  await expect.poll(() => hook.current.coins).toBe('35.20000001');
  await exchange.giveFunds('SOL', '1');
  await hook.current.reload('spot');
  await expect.poll(() => hook.current.coins).toBe('36.20000001');
});

test('reloads the balances of covered pages, so that going back never shows outdated ones', async () => {
  const { result } = await renderHook(
    () => ({ client: useQueryClient(), reload: useReloadBalances() }),
    { wrapper: SessionBoundary },
  );
  const { client, reload } = result.current;
  const { allAccounts } = balanceQueries;
  await client.query(allAccounts);
  const fetchCoin = vi.fn(async () => 'details of SOL');
  await client.query({ queryKey: [...coinBalancesKey, 'SOL'], queryFn: fetchCoin });
  await exchange.giveFunds('SOL', '1');
  await reload('allAccounts');
  expect(client.getQueryData(allAccounts.queryKey)?.allCoinMap.SOL?.allBalance).toBe('36.2');
  expect(fetchCoin).toHaveBeenCalledTimes(2);
  // Orders are too frequent to reload all coins each time.
  await reloadBalances(client, ['spot'], { coins: 'active' });
  expect(fetchCoin).toHaveBeenCalledTimes(2);
});

test('keeps retrying a balance that failed to load, and shows the error until then', async () => {
  await exchange.beginScenario('maintenance');
  const { result } = await renderHook(
    () => {
      useLiveBalances('spot');
      return useSpotBalances().status;
    },
    { wrapper: SessionBoundary },
  );
  await expect.poll(() => result.current).toBe('error');
  await exchange.beginScenario('default');
  const statuses = new Set<string>();
  await expect.poll(() => statuses.add(result.current) && result.current).toBe('success');
  expect([...statuses]).toEqual(['error', 'success']);
});

test('stores the total for the list of accounts, and shows no balance to the next user', async () => {
  const hook = await open();
  await expect.poll(() => Number(hook.current.total)).toBeGreaterThan(12_000);
  const { total } = hook.current;
  saveCurrentAccount();
  expect(savedAccounts()).toMatchObject([{ balanceUsdt: total }]);
  await exchange.beginScenario('new user');
  await completeSignIn(await exchange.signIn('new@tembix.test'));
  await expect.poll(() => hook.current).toMatchObject({ coins: '0', total: '0.00000000' });
});

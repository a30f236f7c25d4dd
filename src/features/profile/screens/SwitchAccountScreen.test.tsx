import { expect, it } from 'vitest';
import { render } from 'vitest-browser-react';
import { initSecureStore, memoryVault } from '@/platform/secureStorage';
import { resetKvStore } from '@/platform/storage';
import { SessionBoundary } from '@/session';
import { restoreSession } from '@/session/restoreSession';
import { loadSavedAccounts } from '@/session/savedAccounts';
import { SwitchAccountScreen } from './SwitchAccountScreen';

async function renderWithAccounts(count: number, stored = {}) {
  const pool = Array.from({ length: count }, (_, i) => ({
    uid: `${i + 1}`,
    token: 'token',
    name: i === 2 ? '' : `Name ${i + 1}`,
    balanceUsdt: '1234.569',
    userInfoJson: `{"id":${i + 1},"nickName":"Name ${i + 1}"}`,
  }));
  const vault = { auth_account_pool: JSON.stringify(pool), auth_active_user_id: '2' };
  await resetKvStore(stored);
  await initSecureStore(memoryVault(vault));
  loadSavedAccounts();
  restoreSession();
  return render(
    <SessionBoundary>
      <SwitchAccountScreen />
    </SessionBoundary>,
  );
}

it('marks the signed-in account and offers the others as buttons', async () => {
  const screen = await renderWithAccounts(4);
  await expect.element(screen.getByText('其他账户(3)')).toBeVisible();
  await expect.element(screen.getByText('当前登录')).toBeVisible();
  await expect.element(screen.getByText('1,234.56 USDT').first()).toBeVisible();
  await expect.element(screen.getByRole('button', { name: 'Name 1' })).toBeVisible();
  await expect.element(screen.getByRole('button', { name: '3', exact: true })).toBeVisible();
  expect(screen.getByRole('button', { name: 'Name 2' }).query()).toBeNull();
  await expect.element(screen.getByRole('button', { name: '添加账户' })).toBeEnabled();
});

it('shows the balances of accounts, unless their users hide amounts or have set an app lock', async () => {
  const amounts = (screen: Awaited<ReturnType<typeof renderWithAccounts>>) =>
    screen.getByText(/^(\*+|1,234\.56 USDT)$/).elements();
  const isHidden = ({ textContent }: Element) => textContent === '******';
  const screen = await renderWithAccounts(4, {
    kAssetCurrencyHiddenStatusKey__u_1: 'true',
    auth_is_gesture_pwd_open_key__u_3: 'true',
    auth_gesture_pwd_key__u_3: 'salt:hash',
  });
  await expect.poll(() => amounts(screen).map(isHidden)).toEqual([false, true, true, false]);
  await screen.unmount();
  const hidden = await renderWithAccounts(4, { kAssetCurrencyHiddenStatusKey__u_2: 'true' });
  await expect.poll(() => amounts(hidden).map(isHidden)).toEqual([true, true, true, true]);
});

it('allows no more than five accounts', async () => {
  const screen = await renderWithAccounts(5);
  await expect.element(screen.getByRole('button', { name: '添加账户' })).toBeDisabled();
});

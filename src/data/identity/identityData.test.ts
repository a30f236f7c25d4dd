import { expect, test } from 'vitest';
import { initSecureStore, memoryVault, secureStore } from '@/platform/secureStorage';
import { resetKvStore } from '@/platform/storage';
import { currentSession, identityDataKey, isSignedIn, signOutLocally } from '@/session';
import { restoreSession } from '@/session/restoreSession';
import { loadSavedAccounts } from '@/session/savedAccounts';
import { loadIdentityData, storeIdentityData } from '.';

test('stores identity data separately for each user, and deletes it when they sign out', async () => {
  const pool = ['1', '2'].map((uid) => ({ uid, token: 'token', userInfoJson: `{"id":${uid}}` }));
  await resetKvStore();
  await initSecureStore(
    memoryVault({
      auth_account_pool: JSON.stringify(pool),
      auth_active_user_id: '1',
      [identityDataKey('2')]: '{"userName":"Other"}',
    }),
  );
  loadSavedAccounts();
  restoreSession();
  expect(loadIdentityData().userName).toBe('');
  storeIdentityData({ ...loadIdentityData(), userName: 'Erika' });
  expect(loadIdentityData().userName).toBe('Erika');

  const session = currentSession();
  if (!isSignedIn(session)) throw new Error('The user is not signed in');
  await signOutLocally(session);
  expect(secureStore().get(identityDataKey('1'))).toBeNull();
  expect(secureStore().get(identityDataKey('2'))).toContain('Other');
});

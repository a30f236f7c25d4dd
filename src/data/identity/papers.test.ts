import { expect, test } from 'vitest';
import { initSecureStore, memoryVault, secureStore } from '@/platform/secureStorage';
import { resetKvStore } from '@/platform/storage';
import { currentSession, isSignedIn, papersKey, signOutLocally } from '@/session';
import { restoreSession } from '@/session/restoreSession';
import { loadSavedAccounts } from '@/session/savedAccounts';
import { keepPapers, keptPapers } from '.';

test('papers are each user’s own, and leave the device with the account', async () => {
  const pool = ['1', '2'].map((uid) => ({ uid, token: 'token', userInfoJson: `{"id":${uid}}` }));
  await resetKvStore();
  await initSecureStore(
    memoryVault({
      auth_account_pool: JSON.stringify(pool),
      auth_active_user_id: '1',
      [papersKey('2')]: '{"userName":"Other"}',
    }),
  );
  loadSavedAccounts();
  restoreSession();
  expect(keptPapers().userName).toBe('');
  keepPapers({ ...keptPapers(), userName: 'Erika' });
  expect(keptPapers().userName).toBe('Erika');

  const session = currentSession();
  if (!isSignedIn(session)) throw new Error('nobody is signed in');
  await signOutLocally(session);
  expect(secureStore().get(papersKey('1'))).toBeNull();
  expect(secureStore().get(papersKey('2'))).toContain('Other');
});

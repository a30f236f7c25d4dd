import { MAX_ARRIVAL_DELAY_MS } from '@/net/http';
import { secureStore } from '@/platform/secureStorage';
import { withStorageTimeout } from '@/platform/secureStorage/withStorageTimeout';
import { isSignOutPending, signOutPendingKey } from './isSignOutPending';

type Users = readonly { readonly uid: string }[];

export async function markSignOutPending(users: Users): Promise<void> {
  const now = String(Date.now());
  const writes = users.map(({ uid }) => secureStore().set(signOutPendingKey(uid), now));
  // Don't wait longer if the storage hangs: `MAX_TAP_AGE_MS` after the user's tap, an account
  // deletion would no longer be sent.
  await withStorageTimeout(Promise.all(writes)).catch(() => {});
}

/**
 * Called when the user signs in again, and when the sign-out or deletion was refused or not sent.
 */
export function clearSignOutPending(users: Users) {
  for (const { uid } of users.filter(isSignOutPending))
    void secureStore().remove(signOutPendingKey(uid));
}

const isRecent = ({ uid }: { readonly uid: string }) =>
  Date.now() - Number(secureStore().get(signOutPendingKey(uid))) < MAX_ARRIVAL_DELAY_MS;

/**
 * Called when the exchange has accepted the session: then the sign-out or deletion has failed,
 * unless it was sent so recently that it can still arrive.
 */
export const clearFailedSignOut = (users: Users) =>
  clearSignOutPending(users.filter((user) => !isRecent(user)));

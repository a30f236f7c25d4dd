import { SLOWEST_GATEWAY_MS } from '@/net/http';
import { secureStore } from '@/platform/secureStorage';
import { entryOfAccount } from './entryOfAccount';

/**
 * Stands beside each account that was signed out while nobody knows whether the exchange has heard of
 * it, also after a restart. As soon as it refuses the session, all that the phone keeps of them goes.
 */
const leavingKey = (uid: string) => entryOfAccount(uid, 'leaving');

export const isLeaving = ({ uid }: { readonly uid: string }) =>
  secureStore().get(leavingKey(uid)) !== null;

let leftAt = 0;

type Users = readonly { readonly uid: string }[];

export async function beginLeaving(users: Users): Promise<void> {
  leftAt = Date.now();
  await Promise.all(users.map(({ uid }) => secureStore().set(leavingKey(uid), 'true')));
}

/** For who signs in again, and where the exchange has said no. */
export function stay(users: Users) {
  for (const { uid } of users.filter(isLeaving)) void secureStore().remove(leavingKey(uid));
}

/** The exchange knows the session: unless it has only just been asked to end it, it won't any more. */
export function stayWhenAlive(users: Users) {
  if (Date.now() - leftAt > SLOWEST_GATEWAY_MS) stay(users);
}

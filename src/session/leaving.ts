import { SLOWEST_GATEWAY_MS } from '@/net/http';
import { secureStore } from '@/platform/secureStorage';
import { inStoreTime } from '@/platform/secureStorage/inStoreTime';
import { isLeaving, leavingKey } from './isLeaving';

type Users = readonly { readonly uid: string }[];

export async function beginLeaving(users: Users): Promise<void> {
  const now = String(Date.now());
  const written = users.map(({ uid }) => secureStore().set(leavingKey(uid), now));
  // Nobody's tap gets too old over a device that hangs.
  await inStoreTime(Promise.all(written)).catch(() => {});
}

/** For who signs in again, and where the exchange has said no. */
export function cancelLeaving(users: Users) {
  for (const { uid } of users.filter(isLeaving)) void secureStore().remove(leavingKey(uid));
}

const hasJustLeft = ({ uid }: { readonly uid: string }) =>
  Date.now() - Number(secureStore().get(leavingKey(uid))) < SLOWEST_GATEWAY_MS;

/** The exchange knows the session: unless it has only just been asked to end it, it won't any more. */
export const cancelLeavingWhenAlive = (users: Users) =>
  cancelLeaving(users.filter((user) => !hasJustLeft(user)));

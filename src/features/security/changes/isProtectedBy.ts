import { type Protection, protectionOf } from '@/data/security';
import { refreshSignedInUser } from '@/session';

/** What the exchange says now, for when the answer to a change is lost. */
export const isProtectedBy = (holds: (protection: Protection) => boolean) => async () => {
  const { data: user } = await refreshSignedInUser();
  return user !== null && holds(protectionOf(user));
};

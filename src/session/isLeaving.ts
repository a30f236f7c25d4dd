import { secureStore } from '@/platform/secureStorage';
import { sealedKey } from './sealedKey';

/**
 * Stands beside each account that was signed out or deleted, with the time, while nobody knows whether the
 * exchange has heard of it, also after a restart. As soon as it refuses the session, all that the phone
 * keeps of them goes.
 */
export const leavingKey = (uid: string) => sealedKey(uid, 'leaving');

export const isLeaving = ({ uid }: { readonly uid: string }) =>
  secureStore().get(leavingKey(uid)) !== null;

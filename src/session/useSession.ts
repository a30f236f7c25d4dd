import { useStore } from 'zustand';
import { savedAccountsStore } from './savedAccounts';
import { hasFuturesAccount, isSignedIn, type Session, sessionStore } from './session';

export const useSession = <T>(select: (session: Session) => T): T => useStore(sessionStore, select);

export const useIsSignedIn = () => useSession(isSignedIn);

/** Guests and users without a futures account have nothing to follow there. */
export const useHasFuturesAccount = () => useSession(hasFuturesAccount);

/** The signed-in user's information; null for a guest. */
export const useUser = () => useSession((session) => session.user);

/** The accounts in the order in which they were added, and the uid of the one in use. */
export const useSavedAccounts = () => useStore(savedAccountsStore);

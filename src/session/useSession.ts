import { useStore } from 'zustand';
import { savedAccountsStore } from './savedAccounts';
import { hasFuturesAccount, isSignedIn, type Session, sessionStore } from './session';

export const useSession = <T>(select: (session: Session) => T): T => useStore(sessionStore, select);

export const useIsSignedIn = () => useSession(isSignedIn);

/**
 * Returns false if the user isn't signed in or has no futures account: there is no futures data to
 * load.
 */
export const useHasFuturesAccount = () => useSession(hasFuturesAccount);

export const useUser = () => useSession((session) => session.user);

/** Returns the accounts in the order in which they were added, and the uid of the active one. */
export const useSavedAccounts = () => useStore(savedAccountsStore);

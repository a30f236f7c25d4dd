import { useStore } from 'zustand';
import { type SavedAccount, savedAccountsStore } from './savedAccounts';
import { isSignedIn, type Session, sessionStore } from './session';

export const useSession = <T>(select: (session: Session) => T): T => useStore(sessionStore, select);

export const useIsSignedIn = () => useSession(isSignedIn);

/** The signed-in user's information; null for a guest. */
export const useUser = () => useSession((session) => session.user);

/** In the order in which they were added, the signed-in one among them. */
export const useSavedAccounts = (): readonly SavedAccount[] =>
  useStore(savedAccountsStore, (saved) => saved.accounts);

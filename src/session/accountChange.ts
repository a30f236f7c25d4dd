import { createStore } from 'zustand/vanilla';

export interface AccountChange {
  /** True while the user is switching to another account, or adding one. */
  readonly isBusy: boolean;
  /** True if the next sign-in adds an account to the saved ones instead of replacing them. */
  readonly isAdding: boolean;
}

export const NO_ACCOUNT_CHANGE: AccountChange = { isBusy: false, isAdding: false };

export const accountChange = createStore<AccountChange>(() => NO_ACCOUNT_CHANGE);

/**
 * Returns whether the user is switching or adding an account. On the sign-in page their session is
 * suspended, although they haven't signed out.
 */
export const isChangingAccount = () => accountChange.getState().isBusy;

import { createStore } from 'zustand/vanilla';

export interface AccountFlow {
  /** The user is on the way to another account. */
  readonly isBusy: boolean;
  /** Whoever signs in now joins the saved accounts instead of replacing them. */
  readonly isAdding: boolean;
}

export const AT_REST: AccountFlow = { isBusy: false, isAdding: false };

export const accountFlow = createStore<AccountFlow>(() => AT_REST);

/** Whoever signs in now comes from an account that is put aside meanwhile. */
export const isChangingAccount = () => accountFlow.getState().isBusy;

import { useState } from 'react';
import { toDecimalOrZero } from '@/lib/decimal';
import { roundTransferAmount } from '@/lib/transfers';
import { updateTopPage } from '@/navigation';
import { useDelayedTrue } from '@/ui-kit/hooks/useDelayedTrue';
import type { TransferAccounts } from '../useTransferAccounts';
import { replaceClosedFutures, type TransferRoute } from './transferRoute';

interface Entered {
  /** Null until the user changes an account or the coin, or enters an amount. */
  readonly route: TransferRoute | null;
  readonly typed: string;
  /**
   * Whether the user has tapped "all". The amount then follows the balance, even if it changes with
   * the prices.
   */
  readonly isAll: boolean;
}

/**
 * State of the transfer form. The accounts with which the page was opened can be replaced if the
 * user doesn't have them. Accounts that the user has chosen, or entered an amount for, stay:
 * `missingAccount` or `isCoinUnsupported` then shows why the transfer isn't possible.
 */
export function useTransferForm(accounts: TransferAccounts, initialRoute: TransferRoute) {
  const [entered, setEntered] = useState<Entered>({ route: null, typed: '', isAll: false });
  const { typed, isAll } = entered;

  const route = entered.route ?? replaceClosedFutures(initialRoute, accounts);
  const { from, to, coin } = route;
  const coins = accounts.coinsFor(from, to);
  const missingAccount = [from, to].find((account) => accounts.isOpen(account) === false);
  const isCoinSupported = coins?.includes(coin);
  const maxAmount = missingAccount || !isCoinSupported ? null : accounts.transferable(from, coin);
  const amount = isAll && maxAmount ? roundTransferAmount(maxAmount, from).toFixed() : typed;
  const decimalAmount = toDecimalOrZero(amount);
  const isTooMuch = maxAmount !== null && decimalAmount.gt(maxAmount);
  const isMaximumUnknown = maxAmount === null && !missingAccount && isCoinSupported !== false;
  const isWaiting = isMaximumUnknown && (isAll || decimalAmount.gt(0));

  const enter = (next: string) => setEntered({ route, typed: next, isAll: false });
  return {
    ...route,
    /** Undefined if unknown. */
    coins,
    /** The chosen account that the user doesn't have, if any. */
    missingAccount,
    /** Whether one of the accounts doesn't support the coin. */
    isCoinUnsupported: !missingAccount && isCoinSupported === false,
    /** Maximum amount. Null if it is unknown, or if the transfer isn't possible. */
    maxAmount,
    amount,
    isAll,
    isTooMuch,
    /** Whether the user has entered an amount, and the maximum takes long to load. */
    isLate: useDelayedTrue(isWaiting),
    canSend: maxAmount !== null && decimalAmount.gt(0) && !isTooMuch,
    setAmount: (next: string) => enter(next),
    setMaximum: () => setEntered({ route, typed: '', isAll: true }),
    clear: () => enter(''),
    /**
     * Changes the accounts or the coin. Clears the amount, which was meant for the previous choice.
     */
    changeRoute(change: Partial<TransferRoute>) {
      const next = { ...route, ...change };
      setEntered({ route: next, typed: '', isAll: false });
      // Keeps the choice when the page is reloaded.
      updateTopPage('/dwTransferScreen', {
        fromAccount: next.from,
        toAccount: next.to,
        coin: next.coin,
      });
    },
  };
}

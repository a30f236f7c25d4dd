import { useState } from 'react';
import { toDecimalOrZero } from '@/lib/decimal';
import { roundTransferAmount } from '@/lib/transfers';
import { updateTopPage } from '@/navigation';
import { useDelayedTrue } from '@/ui-kit/hooks/useDelayedTrue';
import type { TransferAccounts } from '../useTransferAccounts';
import { replaceClosedFutures, type TransferRoute } from './transferRoute';

interface Entered {
  /** Null until the user changes an account or the coin, or enters an amount. */
  readonly chosen: TransferRoute | null;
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
 * `closed` or `isCoinUnsupported` then shows why the transfer isn't possible.
 */
export function useTransferForm(accounts: TransferAccounts, first: TransferRoute) {
  const [entered, setEntered] = useState<Entered>({ chosen: null, typed: '', isAll: false });
  const { typed, isAll } = entered;

  const road = entered.chosen ?? replaceClosedFutures(first, accounts);
  const { from, to, coin } = road;
  const coins = accounts.coinsFor(from, to);
  const closed = [from, to].find((account) => accounts.isOpen(account) === false);
  const isHeld = coins?.includes(coin);
  const most = closed || !isHeld ? null : accounts.transferable(from, coin);
  const amount = isAll && most ? roundTransferAmount(most, from).toFixed() : typed;
  const wanted = toDecimalOrZero(amount);
  const isTooMuch = most !== null && wanted.gt(most);
  const isUnknown = most === null && !closed && isHeld !== false;
  const isWaiting = isUnknown && (isAll || wanted.gt(0));

  const enter = (next: string, all = false) =>
    setEntered({ chosen: road, typed: next, isAll: all });
  return {
    ...road,
    /** Undefined if unknown. */
    coins,
    /** The chosen account that the user doesn't have, if any. */
    closed,
    /** Whether one of the accounts doesn't support the coin. */
    isCoinUnsupported: !closed && isHeld === false,
    /** Maximum amount. Null if it is unknown, or if the transfer isn't possible. */
    most,
    amount,
    isAll,
    isTooMuch,
    isLate: useDelayedTrue(isWaiting),
    canSend: most !== null && wanted.gt(0) && !isTooMuch,
    type: (next: string) => enter(next),
    typeAll: () => enter('', true),
    clear: () => enter(''),
    /**
     * Changes the accounts or the coin. Clears the amount, which was meant for the previous choice.
     */
    take(change: Partial<TransferRoute>) {
      const next = { ...road, ...change };
      setEntered({ chosen: next, typed: '', isAll: false });
      // Keeps the choice when the page is reloaded.
      updateTopPage('/dwTransferScreen', {
        fromAccount: next.from,
        toAccount: next.to,
        coin: next.coin,
      });
    },
  };
}

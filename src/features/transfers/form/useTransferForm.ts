import { useState } from 'react';
import { toDecimalOrZero } from '@/lib/decimal';
import { sentAmount } from '@/lib/transfers';
import { retargetPage } from '@/navigation';
import { useLasts } from '@/ui-kit/hooks/useLasts';
import type { TransferAccounts } from '../useTransferAccounts';
import { type TransferRoad, withoutClosedFutures } from './road';

interface Entered {
  /** Null while what the page was opened for will do. */
  readonly chosen: TransferRoad | null;
  readonly typed: string;
  /** Whoever wants all gets what is there, as soon as it is known and however prices move. */
  readonly isAll: boolean;
}

/**
 * A transfer as it is filled in. What the page was opened for can still give way to what the user has;
 * what he has chosen, or typed an amount for, stays, and `closed` or `isStuck` says why it can't go.
 */
export function useTransferForm(accounts: TransferAccounts, first: TransferRoad) {
  const [entered, setEntered] = useState<Entered>({ chosen: null, typed: '', isAll: false });
  const { typed, isAll } = entered;

  const road = entered.chosen ?? withoutClosedFutures(first, accounts);
  const { from, to, coin } = road;
  const coins = accounts.coinsFor(from, to);
  const closed = [from, to].find((account) => accounts.isOpen(account) === false);
  const isHeld = coins?.includes(coin);
  const most = closed || !isHeld ? null : accounts.transferable(from, coin);
  const amount = isAll && most ? sentAmount(most, from).toFixed() : typed;
  const wanted = toDecimalOrZero(amount);
  const isTooMuch = most !== null && wanted.gt(most);
  const isUnknown = most === null && !closed && isHeld !== false;
  const isWaiting = isUnknown && (isAll || wanted.gt(0));

  const enter = (next: string, all = false) =>
    setEntered({ chosen: road, typed: next, isAll: all });
  return {
    ...road,
    /** Undefined while nobody knows. */
    coins,
    /** An account that the user doesn't have. */
    closed,
    /** One of the accounts can't hold the coin. */
    isStuck: !closed && isHeld === false,
    /** What can leave; null where nothing can, or while nobody knows. */
    most,
    amount,
    isAll,
    isTooMuch,
    isLate: useLasts(isWaiting),
    canSend: most !== null && wanted.gt(0) && !isTooMuch,
    type: (next: string) => enter(next),
    typeAll: () => enter('', true),
    clear: () => enter(''),
    /** An amount was meant for the road on which it was typed. */
    take(change: Partial<TransferRoad>) {
      const next = { ...road, ...change };
      setEntered({ chosen: next, typed: '', isAll: false });
      // A reload comes back to it.
      retargetPage('/dwTransferScreen', {
        fromAccount: next.from,
        toAccount: next.to,
        coin: next.coin,
      });
    },
  };
}

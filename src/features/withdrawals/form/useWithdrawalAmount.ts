import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { useCoinBalance } from '@/data/assets/accounts';
import { allowanceQuery } from '@/data/withdrawals';
import { toDecimalOrZero } from '@/lib/decimal';
import {
  amountIncludingFee,
  arrivingAmount,
  findAmountProblem,
  maxWithdrawal,
  type WithdrawalTerms,
} from '@/lib/withdrawals';
import { retryUntilLoaded } from '@/net/http';
import { useDelayedTrue } from '@/ui-kit/hooks/useDelayedTrue';
import { balanceAndAllowance } from './terms';

interface Typed {
  readonly coin: string;
  readonly amount: string;
  /**
   * Whether the user tapped "All". The amount then follows the maximum, which may still be loading
   * and changes with the price.
   */
  readonly isAll?: boolean;
  /** Amount that was typed before the fee was added. Null if the fee wasn't added. */
  readonly before: string | null;
  /** Network that was selected when the user typed the amount. Empty if there was none. */
  readonly network: string;
}

/**
 * Interval for reloading the daily limit. It is set in dollars, so its value in the coin changes
 * with the price.
 */
const PRICES_MOVE_MS = 10_000;

/** State of the amount field, with the values that depend on it. */
export function useWithdrawalAmount(coin: string, terms: WithdrawalTerms, network = '') {
  const [typed, setTyped] = useState<Typed>({ coin, amount: '', before: null, network });
  /**
   * Drop the amount if coin or network have changed: the user typed it for other fees and limits.
   */
  const isMeant = typed.coin === coin && (typed.network === '' || typed.network === network);
  const { data: allowance } = useQuery({
    ...allowanceQuery(coin),
    ...retryUntilLoaded,
    refetchInterval: PRICES_MOVE_MS,
  });
  const means = balanceAndAllowance(useCoinBalance(coin), allowance);
  const most = maxWithdrawal(means, terms);
  const { before, ...wanted } = isMeant ? typed : { amount: '', before: null, isAll: false };
  const amount = wanted.isAll && most ? most.toFixed() : wanted.amount;
  const sum = toDecimalOrZero(amount);
  const arriving = amount === '' ? null : arrivingAmount(sum, terms);
  const problem = amount === '' ? undefined : findAmountProblem(sum, most, terms);
  const isWanted = amount !== '' || wanted.isAll === true;
  const type = (next: string) => setTyped({ coin, amount: next, before: null, network });

  return {
    amount,
    terms,
    balance: means.balance,
    allowance,
    most,
    /** Null if no amount was typed or the fee isn't loaded. Never negative. */
    arriving: arriving?.lt(0) ? toDecimalOrZero(0) : arriving,
    /** Null if the amount can be withdrawn. Undefined if it can't be checked yet. */
    problem,
    /** Whether the user has typed an amount, and balance, limits or fee take long to load. */
    isLate: useDelayedTrue(isWanted && problem === undefined),
    type,
    typeAll: () => setTyped({ coin, amount: '', isAll: true, before: null, network }),
    /**
     * Amount after the next tap on the switch, which adds the fee to the typed amount or removes it
     * again.
     */
    switched:
      amount === '' ? null : before !== null ? before : amountIncludingFee(sum, terms)?.toFixed(),
    switchTo: (next: string) =>
      setTyped({ coin, amount: next, before: before === null ? amount : null, network }),
  };
}

export type WithdrawalAmount = ReturnType<typeof useWithdrawalAmount>;

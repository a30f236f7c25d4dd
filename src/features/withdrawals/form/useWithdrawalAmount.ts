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
import { balanceAndAllowance } from './withdrawalTerms';

interface TypedAmount {
  readonly coin: string;
  readonly amount: string;
  /**
   * Whether the user tapped "All". The amount then follows the maximum, which may still be loading
   * and changes with the price.
   */
  readonly isAll?: boolean;
  /** Amount that was typed before the fee was added. Null if the fee wasn't added. */
  readonly amountBeforeSwitch: string | null;
  /** Network that was selected when the user typed the amount. Empty if there was none. */
  readonly network: string;
}

/**
 * Interval for reloading the daily limit. It is set in dollars, so its value in the coin changes
 * with the price.
 */
const ALLOWANCE_RELOAD_MS = 10_000;

/** State of the amount field, with the values that depend on it. */
export function useWithdrawalAmount(coin: string, terms: WithdrawalTerms, network = '') {
  const [typed, setTyped] = useState<TypedAmount>({
    coin,
    amount: '',
    amountBeforeSwitch: null,
    network,
  });
  /**
   * Drop the amount if coin or network have changed: the user typed it for other fees and limits.
   */
  const isForSelection = typed.coin === coin && (typed.network === '' || typed.network === network);
  const { data: allowance } = useQuery({
    ...allowanceQuery(coin),
    ...retryUntilLoaded,
    refetchInterval: ALLOWANCE_RELOAD_MS,
  });
  const funds = balanceAndAllowance(useCoinBalance(coin), allowance);
  const maxAmount = maxWithdrawal(funds, terms);
  const { amountBeforeSwitch, ...current } = isForSelection
    ? typed
    : { amount: '', amountBeforeSwitch: null, isAll: false };
  const amount = current.isAll && maxAmount ? maxAmount.toFixed() : current.amount;
  const decimalAmount = toDecimalOrZero(amount);
  const arriving = amount === '' ? null : arrivingAmount(decimalAmount, terms);
  const problem = amount === '' ? undefined : findAmountProblem(decimalAmount, maxAmount, terms);
  const hasAmount = amount !== '' || current.isAll === true;
  const setAmount = (next: string) =>
    setTyped({ coin, amount: next, amountBeforeSwitch: null, network });

  return {
    amount,
    terms,
    balance: funds.balance,
    allowance,
    maxAmount,
    /** Null if no amount was typed or the fee isn't loaded. Never negative. */
    arriving: arriving?.lt(0) ? toDecimalOrZero(0) : arriving,
    /** Null if the amount can be withdrawn. Undefined if it can't be checked yet. */
    problem,
    /** Whether the user has typed an amount, and balance, limits or fee take long to load. */
    isLate: useDelayedTrue(hasAmount && problem === undefined),
    setAmount,
    setMaximum: () =>
      setTyped({ coin, amount: '', isAll: true, amountBeforeSwitch: null, network }),
    /**
     * Amount after the next tap on the switch, which adds the fee to the typed amount or removes it
     * again.
     */
    switchedAmount:
      amount === ''
        ? null
        : amountBeforeSwitch !== null
          ? amountBeforeSwitch
          : amountIncludingFee(decimalAmount, terms)?.toFixed(),
    switchTo: (next: string) =>
      setTyped({
        coin,
        amount: next,
        amountBeforeSwitch: amountBeforeSwitch === null ? amount : null,
        network,
      }),
  };
}

export type WithdrawalAmount = ReturnType<typeof useWithdrawalAmount>;

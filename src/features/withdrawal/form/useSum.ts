import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { useCoinBalance } from '@/data/balances';
import { allowanceQuery } from '@/data/withdrawals';
import { toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import {
  amountToArrive,
  arrivingAmount,
  findAmountProblem,
  mostToWithdraw,
  type WithdrawalTerms,
} from '@/lib/withdrawal';
import { untilLoaded } from '@/net/http';

/** The amount of a withdrawal as it is typed, and what follows from it. */
export function useSum(coin: string, terms: WithdrawalTerms) {
  const [amount, setAmount] = useState('');
  /** What was typed before the fee was put on top; null while it wasn't. */
  const [before, setBefore] = useState<string | null>(null);
  const balance = tryParseDecimal(useCoinBalance(coin)?.normalBalance);
  const { data: allowance } = useQuery({ ...allowanceQuery(coin), ...untilLoaded });

  const left = allowance?.unlimitedUseAmount
    ? ('unlimited' as const)
    : tryParseDecimal(allowance?.canUseAmount);
  const most = mostToWithdraw({ balance, allowance: left }, terms);
  const typed = toDecimalOrZero(amount);
  const arriving = amount === '' ? null : arrivingAmount(typed, terms);
  const type = (next: string) => {
    setAmount(next);
    setBefore(null);
  };

  return {
    amount,
    terms,
    balance,
    allowance,
    most,
    /** Null while nothing is typed or the fee isn't known; never below 0. */
    arriving: arriving?.lt(0) ? toDecimalOrZero(0) : arriving,
    /** Undefined while nobody knows whether the amount may leave. */
    problem: amount === '' ? undefined : findAmountProblem(typed, most, terms),
    type,
    typeAll: () => most && type(most.toFixed()),
    clear: () => type(''),
    /** What the field holds after the next switch between what leaves and what arrives. */
    switched:
      amount === '' ? null : before !== null ? before : amountToArrive(typed, terms)?.toFixed(),
    switchTo(next: string) {
      setBefore(before === null ? amount : null);
      setAmount(next);
    },
  };
}

export type Sum = ReturnType<typeof useSum>;

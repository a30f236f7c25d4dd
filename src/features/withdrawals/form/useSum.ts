import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { useCoinBalance } from '@/data/assets/accounts';
import { allowanceQuery } from '@/data/withdrawals';
import { toDecimalOrZero } from '@/lib/decimal';
import {
  amountToArrive,
  arrivingAmount,
  findAmountProblem,
  mostToWithdraw,
  type WithdrawalTerms,
} from '@/lib/withdrawals';
import { untilLoaded } from '@/net/http';
import { useLasts } from '@/ui-kit/hooks/useLasts';
import { meansOf } from './terms';

interface Typed {
  readonly coin: string;
  readonly amount: string;
  /** All that may leave, as soon as it is known and however prices move. */
  readonly isAll?: boolean;
  /** What was typed before the fee was put on top; null while it wasn't. */
  readonly before: string | null;
  /** The network whose fee and limits stood beside it; empty without one. */
  readonly network: string;
}

/** The allowance is one in dollars: what it comes to in the coin moves with the price. In milliseconds. */
const PRICES_MOVE_MS = 10_000;

/** The amount of a withdrawal as it is typed, and what follows from it. */
export function useSum(coin: string, terms: WithdrawalTerms, network = '') {
  const [typed, setTyped] = useState<Typed>({ coin, amount: '', before: null, network });
  /** An amount was meant for the coin and the costs that stood beside it. */
  const isMeant = typed.coin === coin && (typed.network === '' || typed.network === network);
  const { data: allowance } = useQuery({
    ...allowanceQuery(coin),
    ...untilLoaded,
    refetchInterval: PRICES_MOVE_MS,
  });
  const means = meansOf(useCoinBalance(coin), allowance);
  const most = mostToWithdraw(means, terms);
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
    /** Null while nothing is typed or the fee isn't known; never below 0. */
    arriving: arriving?.lt(0) ? toDecimalOrZero(0) : arriving,
    /** Undefined while nobody knows whether the amount may leave. */
    problem,
    /** Balance, limits and fee take their time, and somebody waits for them. */
    isLate: useLasts(isWanted && problem === undefined),
    type,
    typeAll: () => setTyped({ coin, amount: '', isAll: true, before: null, network }),
    /** What the field holds after the next switch between what leaves and what arrives. */
    switched:
      amount === '' ? null : before !== null ? before : amountToArrive(sum, terms)?.toFixed(),
    switchTo: (next: string) =>
      setTyped({ coin, amount: next, before: before === null ? amount : null, network }),
  };
}

export type Sum = ReturnType<typeof useSum>;

import { useState } from 'react';
import { useCoinBalance } from '@/data/assets/accounts';
import { cardCosts, checkCardCosts } from '@/lib/cards';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import type { CardTypeDetail } from '../CardTypeDetail';

/** Null as long as one of them isn't known: nothing is paid by guesswork. */
function termsOf(type: CardTypeDetail) {
  const feeRate = tryParseDecimal(type.feeRate);
  const price = tryParseDecimal(type.openCardAmount);
  const least = tryParseDecimal(type.firstRechargePrice);
  const most = tryParseDecimal(type.rechargeMaxAmount);
  return feeRate && price && least && most ? { feeRate, price, least, most } : null;
}

/** What is put onto a new card, and what that comes to. Without an amount it is the price alone. */
export function useFirstTopUp(type: CardTypeDetail) {
  const [amount, setAmount] = useState('');
  const balance = tryParseDecimal(useCoinBalance('USDT')?.normalBalance);
  const terms = termsOf(type);
  const wanted = tryParseDecimal(amount) ?? new Decimal(0);
  const costs = terms && cardCosts(wanted, terms.feeRate, terms.price);
  const problem = costs && balance && checkCardCosts(costs, terms, balance);
  return {
    amount,
    setAmount,
    clear: () => setAmount(''),
    balance,
    terms,
    costs,
    problem,
    /** Null while something is missing, unknown or wrong. */
    payable: balance && !problem ? costs : null,
  };
}

export type FirstTopUp = ReturnType<typeof useFirstTopUp>;

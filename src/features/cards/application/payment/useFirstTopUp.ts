import { useState } from 'react';
import { useCoinBalance } from '@/data/assets/accounts';
import { cardCosts, checkCardCosts } from '@/lib/cards';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import type { CardTypeDetail } from '../CardTypeDetail';

/** Returns null if any of these values is missing. The user can't pay without knowing the costs. */
function termsOf(type: CardTypeDetail) {
  const feeRate = tryParseDecimal(type.feeRate);
  const price = tryParseDecimal(type.openCardAmount);
  const min = tryParseDecimal(type.firstRechargePrice);
  const max = tryParseDecimal(type.rechargeMaxAmount);
  return feeRate && price && min && max ? { feeRate, price, min, max } : null;
}

/**
 * State of the first top-up of a new card. If no amount is typed, `costs` contains only the price
 * of the card.
 */
export function useFirstTopUp(type: CardTypeDetail) {
  const [amount, setAmount] = useState('');
  const balance = tryParseDecimal(useCoinBalance('USDT')?.normalBalance);
  const terms = termsOf(type);
  const topUpAmount = tryParseDecimal(amount) ?? new Decimal(0);
  const costs = terms && cardCosts(topUpAmount, terms.feeRate, terms.price);
  const problem = costs && balance && checkCardCosts(costs, terms, balance);
  return {
    amount,
    setAmount,
    clear: () => setAmount(''),
    balance,
    terms,
    costs,
    problem,
    /** Costs to pay, or null while something is missing or invalid. */
    payable: balance && !problem ? costs : null,
  };
}

export type FirstTopUp = ReturnType<typeof useFirstTopUp>;

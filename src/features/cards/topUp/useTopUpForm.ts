import { useSpotBalances } from '@/data/assets/accounts';
import type { UserCard } from '@/data/cards';
import {
  allowsCard,
  CARD_DECIMALS,
  type CardLimits,
  cardCosts,
  checkCardCosts,
  mostToTopUp,
} from '@/lib/cards';
import { type Decimal, toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import { useCalculator } from '@/ui-kit/CalculatorKeypad/CalculatorKeypad';

export interface TopUpTerms extends CardLimits {
  readonly feeRate: Decimal;
}

/** Null where the exchange hasn't said all of it. */
export function termsOf(card: UserCard): TopUpTerms | null {
  const feeRate = tryParseDecimal(card.feeRate);
  const least = tryParseDecimal(card.rechargeMinAmount);
  const most = tryParseDecimal(card.rechargeMaxAmount);
  return feeRate && least && most && { feeRate, least, most };
}

/** Nothing can be sent while nobody knows how much may be, or the card takes nothing. */
const CLOSED = { decimals: CARD_DECIMALS, max: '0.001' };

function limitsOf(terms: TopUpTerms, balance: Decimal) {
  const { feeRate, least, most } = terms;
  return {
    decimals: CARD_DECIMALS,
    min: least,
    max: mostToTopUp(balance, feeRate, most),
    available: mostToTopUp(balance, feeRate, balance),
    lowerBound: 0,
  };
}

/** An amount for a card, and what follows from it at every key. What isn't known is null. */
export function useTopUpForm(card: UserCard) {
  const { data } = useSpotBalances();
  const balance = data ? toDecimalOrZero(data.allCoinMap.USDT?.normalBalance) : null;
  const terms = termsOf(card);
  const isOpen = allowsCard('topUp', card.status);
  const calculator = useCalculator(isOpen && terms && balance ? limitsOf(terms, balance) : CLOSED);
  const { value } = calculator;
  const costs = terms && cardCosts(value, terms.feeRate);
  return {
    /** False for a card that takes no money in its state. */
    isOpen,
    calculator,
    balance,
    terms,
    costs,
    problem: costs && balance && value.gt(0) ? checkCardCosts(costs, terms, balance) : null,
    /** What will be on the card. */
    after: tryParseDecimal(card.balance)?.plus(value) ?? null,
  };
}

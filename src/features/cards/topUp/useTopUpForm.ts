import { useCoinBalance } from '@/data/assets/accounts';
import { canDo, type UserCard } from '@/data/cards';
import {
  CARD_DECIMALS,
  type CardLimits,
  cardCosts,
  checkCardCosts,
  mostToTopUp,
} from '@/lib/cards';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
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

/** For the keypad 0 is no limit. */
const NOTHING = '0.001';
/** Nothing can be sent while nobody knows how much may be, or the card takes nothing. */
const CLOSED = { decimals: CARD_DECIMALS, max: NOTHING };

function limitsOf(terms: TopUpTerms, balance: Decimal) {
  const { feeRate, least, most } = terms;
  const max = mostToTopUp(balance, feeRate, most);
  return {
    decimals: CARD_DECIMALS,
    min: least,
    max: max.gt(0) ? max : NOTHING,
    available: mostToTopUp(balance, feeRate, balance),
    lowerBound: 0,
  };
}

/** An amount for a card, and what follows from it at every key. What isn't known is null. */
export function useTopUpForm(card: UserCard) {
  const balance = tryParseDecimal(useCoinBalance('USDT')?.normalBalance);
  const terms = termsOf(card);
  const isOpen = canDo('topUp', card);
  const calculator = useCalculator(isOpen && terms && balance ? limitsOf(terms, balance) : CLOSED);
  // What was worked out has more decimals than the amount that stands there.
  const value = calculator.value.toDecimalPlaces(CARD_DECIMALS, Decimal.ROUND_DOWN);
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

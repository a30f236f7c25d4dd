import { useCoinBalance } from '@/data/assets/accounts';
import { isCardActionAvailable, type UserCard } from '@/data/cards';
import { CARD_DECIMALS, type CardLimits, cardCosts, checkCardCosts, maxTopUp } from '@/lib/cards';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { useCalculator } from '@/ui-kit/CalculatorKeypad/CalculatorKeypad';

export interface TopUpTerms extends CardLimits {
  readonly feeRate: Decimal;
}

/** Returns null if the exchange hasn't sent all of the terms. */
export function termsOf(card: UserCard): TopUpTerms | null {
  const feeRate = tryParseDecimal(card.feeRate);
  const least = tryParseDecimal(card.rechargeMinAmount);
  const most = tryParseDecimal(card.rechargeMaxAmount);
  return feeRate && least && most && { feeRate, least, most };
}

/** Less than any amount with two decimals. 0 would mean "no limit" to the keypad. */
const NOTHING = '0.001';
/**
 * Allows no amount, for a card that can't be topped up, or while the terms or the balance aren't
 * loaded.
 */
const CLOSED = { decimals: CARD_DECIMALS, max: NOTHING };

function limitsOf(terms: TopUpTerms, balance: Decimal) {
  const { feeRate, least, most } = terms;
  const max = maxTopUp(balance, feeRate, most);
  return {
    decimals: CARD_DECIMALS,
    min: least,
    max: max.gt(0) ? max : NOTHING,
    available: maxTopUp(balance, feeRate, balance),
    lowerBound: 0,
  };
}

/** State of the top-up form. The costs are updated with each key press. Unknown values are null. */
export function useTopUpForm(card: UserCard) {
  const balance = tryParseDecimal(useCoinBalance('USDT')?.normalBalance);
  const terms = termsOf(card);
  const isOpen = isCardActionAvailable('topUp', card);
  const calculator = useCalculator(isOpen && terms && balance ? limitsOf(terms, balance) : CLOSED);
  // A calculated value can have more decimals than the displayed amount.
  const value = calculator.value.toDecimalPlaces(CARD_DECIMALS, Decimal.ROUND_DOWN);
  const costs = terms && cardCosts(value, terms.feeRate);
  return {
    /** Whether the card can be topped up in its current state. */
    isOpen,
    calculator,
    balance,
    terms,
    costs,
    problem: costs && balance && value.gt(0) ? checkCardCosts(costs, terms, balance) : null,
    /** Balance of the card after the top-up. */
    after: tryParseDecimal(card.balance)?.plus(value) ?? null,
  };
}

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
  const min = tryParseDecimal(card.rechargeMinAmount);
  const max = tryParseDecimal(card.rechargeMaxAmount);
  return feeRate && min && max && { feeRate, min, max };
}

/** Less than any amount with two decimals. 0 would mean "no limit" to the keypad. */
const BELOW_MIN_AMOUNT = '0.001';
/**
 * Allows no amount, for a card that can't be topped up, or while the terms or the balance aren't
 * loaded.
 */
const NO_AMOUNT_ALLOWED = { decimals: CARD_DECIMALS, max: BELOW_MIN_AMOUNT };

function limitsOf(terms: TopUpTerms, balance: Decimal) {
  const { feeRate, min, max: maxAmount } = terms;
  const max = maxTopUp(balance, feeRate, maxAmount);
  return {
    decimals: CARD_DECIMALS,
    min,
    max: max.gt(0) ? max : BELOW_MIN_AMOUNT,
    available: maxTopUp(balance, feeRate, balance),
    lowerBound: 0,
  };
}

/** State of the top-up form. The costs are updated with each key press. Unknown values are null. */
export function useTopUpForm(card: UserCard) {
  const balance = tryParseDecimal(useCoinBalance('USDT')?.normalBalance);
  const terms = termsOf(card);
  const canTopUp = isCardActionAvailable('topUp', card);
  const calculator = useCalculator(
    canTopUp && terms && balance ? limitsOf(terms, balance) : NO_AMOUNT_ALLOWED,
  );
  // A calculated value can have more decimals than the displayed amount.
  const value = calculator.value.toDecimalPlaces(CARD_DECIMALS, Decimal.ROUND_DOWN);
  const costs = terms && cardCosts(value, terms.feeRate);
  return {
    /** Whether the card can be topped up in its current state. */
    canTopUp,
    calculator,
    balance,
    terms,
    costs,
    problem: costs && balance && value.gt(0) ? checkCardCosts(costs, terms, balance) : null,
    /** Balance of the card after the top-up. */
    balanceAfter: tryParseDecimal(card.balance)?.plus(value) ?? null,
  };
}

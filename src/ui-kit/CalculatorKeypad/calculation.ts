import {
  Decimal,
  type DecimalInput,
  decimalSetScale,
  toDecimalOrZero,
  tryParseDecimal,
} from '@/lib/decimal';

export type Operator = '+' | '-' | '×' | '÷';
export type Share = '25%' | '50%' | 'Max';
type Digit = '0' | '1' | '2' | '3' | '4' | '5' | '6' | '7' | '8' | '9';
export type CalculatorKey = Digit | '.' | 'delete' | Operator | Share;

export interface Calculation {
  /** Typed text, such as "12.5" or "12.5+3". */
  readonly text: string;
  /**
   * Result of the last calculation, which can have more decimals than `text`. Null again after the
   * next key.
   */
  readonly result: Decimal | null;
}

export interface CalculatorLimits {
  decimals: number;
  min?: DecimalInput;
  /** Maximum amount, which the "Max" key fills in. 0 means no limit. */
  max?: DecimalInput;
  /** The user's balance. */
  available?: DecimalInput;
  /** A result below this clears the text. */
  lowerBound?: DecimalInput;
}

/** State of the confirm button. */
export type CalculatorStatus = 'calculate' | 'insufficient' | 'disabled' | 'submit';

export const NO_CALCULATION: Calculation = { text: '', result: null };

const SHARES: Record<Share, number> = { '25%': 0.25, '50%': 0.5, Max: 1 };
const OPERATORS = '+-×÷';

/** Splits an expression. A leading minus is the sign of a negative result, not an operator. */
function partsOf(text: string) {
  const [, left = '', operator, right = ''] = /^(-?[\d.]*)(?:([+\-×÷])([\d.]*))?$/.exec(text) ?? [];
  return { left, operator: operator as Operator | undefined, right };
}

function applyOperator(
  left: Decimal,
  operator: Operator,
  right: Decimal,
  decimals: number,
): Decimal {
  if (operator === '+') return left.plus(right);
  if (operator === '-') return left.minus(right);
  if (operator === '×') return left.times(right);
  if (right.isZero()) return new Decimal(0);
  const quotient = left.div(right);
  // Keeps exact quotients such as 1 ÷ 8, and cuts off endless ones such as 2 ÷ 3.
  return quotient.times(right).eq(left) ? quotient : decimalSetScale(quotient, decimals);
}

function resultOf(text: string, decimals: number): Decimal | null {
  const { left, operator, right } = partsOf(text);
  const [first, second] = [tryParseDecimal(left), tryParseDecimal(right)];
  return first && operator && second ? applyOperator(first, operator, second, decimals) : null;
}

const formatAmount = (value: Decimal, decimals: number) =>
  decimalSetScale(value, decimals).toString();

function typeDigit(text: string, key: string, decimals: number): string {
  const number = /[\d.]*$/.exec(text)?.[0] ?? '';
  const fraction = number.split('.')[1];
  if (key === '.') {
    if (decimals === 0 || fraction !== undefined) return text;
    return number ? `${text}.` : `${text}0.`;
  }
  if (text === '0' || (fraction !== undefined && fraction.length >= decimals)) return text;
  return text + key;
}

function typeOperator(text: string, operator: Operator, decimals: number): string {
  if (!/\d/.test(text)) return text;
  if (OPERATORS.includes(text.slice(-1))) return text.slice(0, -1) + operator;
  const result = resultOf(text, decimals);
  return (result ? formatAmount(result, decimals) : text) + operator;
}

function typeKey(text: string, key: CalculatorKey, limits: CalculatorLimits): string {
  if (key === 'delete') return text.slice(0, -1);
  if (key in SHARES) {
    const max = toDecimalOrZero(limits.max);
    const base = max.gt(0) ? max : toDecimalOrZero(limits.available);
    return formatAmount(base.times(SHARES[key as Share]), limits.decimals);
  }
  if (OPERATORS.includes(key)) return typeOperator(text, key as Operator, limits.decimals);
  return typeDigit(text, key, limits.decimals);
}

export const pressKey = (
  { text }: Calculation,
  key: CalculatorKey,
  limits: CalculatorLimits,
): Calculation => ({ text: typeKey(text, key, limits), result: null });

/** Replaces an expression with its result. Leaves an incomplete expression unchanged. */
export function calculate(calculation: Calculation, limits: CalculatorLimits): Calculation {
  const result = resultOf(calculation.text, limits.decimals);
  if (!result) return calculation;
  const lowerBound = tryParseDecimal(limits.lowerBound);
  if (lowerBound && result.lt(lowerBound)) return NO_CALCULATION;
  return { text: formatAmount(result, limits.decimals), result };
}

/** Turns the text into an amount when the keypad closes. "12+" becomes "12". */
export function finishCalculation(calculation: Calculation, limits: CalculatorLimits): Calculation {
  const { left, operator, right } = partsOf(calculation.text);
  if (operator && !right) return calculate({ text: `${left}+0`, result: null }, limits);
  return calculate(calculation, limits);
}

/** Returns the current amount. For an expression, that is its first number. */
export const calculatedValue = ({ text, result }: Calculation): Decimal =>
  result ?? toDecimalOrZero(partsOf(text).left);

export function calculatorStatus(
  { text }: Calculation,
  limits: CalculatorLimits,
): CalculatorStatus {
  const { left, operator } = partsOf(text);
  if (operator) return 'calculate';
  const amount = toDecimalOrZero(left);
  const available = tryParseDecimal(limits.available);
  const max = toDecimalOrZero(limits.max);
  if (amount.lte(0) || amount.lt(toDecimalOrZero(limits.min))) return 'disabled';
  if (available && amount.gt(available)) return 'insufficient';
  return max.gt(0) && amount.gt(max) ? 'disabled' : 'submit';
}

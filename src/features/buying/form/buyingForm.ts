import { findPurchaseProblem, type PurchaseLimits, type PurchaseProblem } from '@/lib/buying';
import { tryParseDecimal } from '@/lib/decimal';
import type {
  BuyCryptoFiatCurrency,
  BuyCryptoPaymentDetail,
  BuyCryptoReceiveCoin,
  BuyCryptoService,
  PaymentAndCoin,
  Purchase,
} from '../queries';

export const BUY_CRYPTO_STEPS = ['selectService', 'thirdPartyPayment', 'paymentDetail'] as const;
export type BuyCryptoStep = (typeof BUY_CRYPTO_STEPS)[number];

export interface BuyCryptoState {
  readonly currentStep: BuyCryptoStep;
  readonly service: BuyCryptoService | null;
  /** Options for `payment` and `coin`. */
  readonly currencies: readonly BuyCryptoFiatCurrency[];
  readonly coins: readonly BuyCryptoReceiveCoin[];
  readonly payment: BuyCryptoFiatCurrency | null;
  readonly coin: BuyCryptoReceiveCoin | null;
  readonly amount: string;
  /** Quote for exactly the payment method, coin and amount above. */
  readonly quote: BuyCryptoPaymentDetail | null;
  /** Whether the user has accepted the disclaimer. */
  readonly readDisclaimer: boolean;
}

export const INITIAL_BUYING_STATE: BuyCryptoState = {
  currentStep: 'selectService',
  service: null,
  currencies: [],
  coins: [],
  payment: null,
  coin: null,
  amount: '',
  quote: null,
  readDisclaimer: false,
};

export type BuyingChoice = Partial<Pick<BuyCryptoState, 'service' | 'payment' | 'coin' | 'amount'>>;

/**
 * Applies a choice. If the next step has loaded while the list of options was open, the form goes
 * back to the step of that choice.
 */
export function withChoice(state: BuyCryptoState, choice: BuyingChoice): BuyCryptoState {
  const names = Object.keys(choice) as (keyof BuyingChoice)[];
  if (names.every((name) => state[name] === choice[name])) return state;
  if (choice.service) return { ...INITIAL_BUYING_STATE, service: choice.service };
  const next = { ...state, ...choice };
  return state.currentStep === 'paymentDetail' ? backToPayment(next) : next;
}

const backToPayment = (state: BuyCryptoState): BuyCryptoState => ({
  ...state,
  currentStep: 'thirdPartyPayment',
  quote: null,
  readDisclaimer: false,
});

const includesIgnoringCase = (text: string, lowerCasePart: string) =>
  text.toLowerCase().includes(lowerCasePart);

/**
 * Opens the second step. Preselects US dollars, and a US dollar coin on the TRON network, if
 * available.
 */
export const startPaymentStep = (
  state: BuyCryptoState,
  currencies: readonly BuyCryptoFiatCurrency[],
  coins: readonly BuyCryptoReceiveCoin[],
): BuyCryptoState => ({
  ...state,
  currentStep: 'thirdPartyPayment',
  currencies,
  coins,
  payment: currencies.find(({ currency }) => includesIgnoringCase(currency, 'usd')) ?? null,
  coin:
    coins.find(
      ({ crypto, network }) =>
        includesIgnoringCase(crypto, 'usd') && includesIgnoringCase(network, 'trx'),
    ) ?? null,
});

export const stepBack = (state: BuyCryptoState): BuyCryptoState =>
  state.currentStep === 'paymentDetail'
    ? { ...backToPayment(state), amount: '' }
    : INITIAL_BUYING_STATE;

export const paymentAndCoinOf = ({ payment, coin }: BuyCryptoState): PaymentAndCoin | null =>
  payment && coin && { payment, coin };

export function purchaseOf(state: BuyCryptoState): Purchase | null {
  const choice = paymentAndCoinOf(state);
  return choice && state.amount ? { ...choice, amount: state.amount } : null;
}

/** Adds a quote, unless the user has changed their choice since it was requested. */
export function withQuote(
  state: BuyCryptoState,
  quoted: Purchase,
  quote: BuyCryptoPaymentDetail,
): BuyCryptoState {
  const { currentStep, payment, coin, amount } = state;
  const isSame = payment === quoted.payment && coin === quoted.coin && amount === quoted.amount;
  if (currentStep !== 'thirdPartyPayment' || !isSame) return state;
  return { ...state, currentStep: 'paymentDetail', quote };
}

export function findAmountProblem(
  { amount, payment }: BuyCryptoState,
  limits: PurchaseLimits,
): PurchaseProblem | null {
  const typedAmount = tryParseDecimal(amount);
  return typedAmount && payment && findPurchaseProblem(typedAmount, payment.currency, limits);
}

import { type AmountFault, amountFault, type Limits } from '@/lib/buying';
import { tryParseDecimal } from '@/lib/decimal';
import type {
  BuyCryptoFiatCurrency,
  BuyCryptoPaymentDetail,
  BuyCryptoReceiveCoin,
  BuyCryptoService,
  Choice,
  Purchase,
} from '../queries';

export const BUY_CRYPTO_STEPS = ['selectService', 'thirdPartyPayment', 'paymentDetail'] as const;
export type BuyCryptoStep = (typeof BUY_CRYPTO_STEPS)[number];

export interface BuyCryptoState {
  readonly currentStep: BuyCryptoStep;
  readonly service: BuyCryptoService | null;
  /** What there is to choose from. */
  readonly currencies: readonly BuyCryptoFiatCurrency[];
  readonly coins: readonly BuyCryptoReceiveCoin[];
  readonly payment: BuyCryptoFiatCurrency | null;
  readonly coin: BuyCryptoReceiveCoin | null;
  readonly amount: string;
  /** Of exactly what is chosen above. */
  readonly quote: BuyCryptoPaymentDetail | null;
  readonly readDisclaimer: boolean;
}

export const FIRST_STEP: BuyCryptoState = {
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
 * The next step may have come while a list was open. It was asked for by what was chosen then: another
 * choice leads back to its own step.
 */
export function withChoice(state: BuyCryptoState, choice: BuyingChoice): BuyCryptoState {
  const names = Object.keys(choice) as (keyof BuyingChoice)[];
  if (names.every((name) => state[name] === choice[name])) return state;
  if (choice.service) return { ...FIRST_STEP, service: choice.service };
  const next = { ...state, ...choice };
  return state.currentStep === 'paymentDetail' ? backToPayment(next) : next;
}

const backToPayment = (state: BuyCryptoState): BuyCryptoState => ({
  ...state,
  currentStep: 'thirdPartyPayment',
  quote: null,
  readDisclaimer: false,
});

const has = (text: string, part: string) => text.toLowerCase().includes(part);

/** Dollars for dollars, where both are sold. */
export const secondStep = (
  state: BuyCryptoState,
  currencies: readonly BuyCryptoFiatCurrency[],
  coins: readonly BuyCryptoReceiveCoin[],
): BuyCryptoState => ({
  ...state,
  currentStep: 'thirdPartyPayment',
  currencies,
  coins,
  payment: currencies.find(({ currency }) => has(currency, 'usd')) ?? null,
  coin: coins.find(({ crypto, network }) => has(crypto, 'usd') && has(network, 'trx')) ?? null,
});

export const stepBack = (state: BuyCryptoState): BuyCryptoState =>
  state.currentStep === 'paymentDetail' ? { ...backToPayment(state), amount: '' } : FIRST_STEP;

export const choiceOf = ({ payment, coin }: BuyCryptoState): Choice | null =>
  payment && coin && { payment, coin };

export function purchaseOf(state: BuyCryptoState): Purchase | null {
  const choice = choiceOf(state);
  return choice && state.amount ? { ...choice, amount: state.amount } : null;
}

/** A quote that comes late belongs to what was chosen then. */
export function withQuote(
  state: BuyCryptoState,
  asked: Purchase,
  quote: BuyCryptoPaymentDetail,
): BuyCryptoState {
  const { currentStep, payment, coin, amount } = state;
  const isSame = payment === asked.payment && coin === asked.coin && amount === asked.amount;
  if (currentStep !== 'thirdPartyPayment' || !isSame) return state;
  return { ...state, currentStep: 'paymentDetail', quote };
}

export function faultOf({ amount, payment }: BuyCryptoState, limits: Limits): AmountFault | null {
  const typed = tryParseDecimal(amount);
  return typed && payment && amountFault(typed, payment.currency, limits);
}

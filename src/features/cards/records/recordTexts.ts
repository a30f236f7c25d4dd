import { Ban, CircleCheck, CircleX, Clock, LoaderCircle, type LucideIcon } from 'lucide-react';
import {
  TOP_UP_FILTER,
  TOP_UP_STATE,
  TOP_UP_TYPE,
  type TopUpFilter,
  type TopUpState,
} from '@/lib/cards';
import { formatDecimal } from '@/lib/numbers';
import type { CardPayment, PaymentState } from './payments';
import type { CardTopUp } from './topUps';

/** Formats an amount without rounding. An unknown amount becomes "--", without `sign`. */
export const moneyText = (amount: string | null, unit: string, sign = '') =>
  amount === null ? '--' : `${sign}${formatDecimal(amount, undefined)} ${unit}`.trim();

const SIGNS: Readonly<Record<number, string>> = { 1: '-', 2: '+' };

export const paymentAmountText = ({ amount, currency, amountSign }: CardPayment) =>
  moneyText(amount, currency, SIGNS[amountSign ?? 0]);

export const isIncoming = ({ amountSign }: CardPayment) => amountSign === 2;

/** Text keys, by the names that the exchange uses for the types. */
export const PAYMENT_TYPE_TEXTS: Readonly<Record<string, string>> = {
  auth: 'assets_consumeRecordTypeAuth',
  refund: 'assets_consumeRecordTypeRefund',
  verification: 'assets_consumeRecordTypeVerification',
  Void: 'assets_consumeRecordTypeRevocation',
  maintain_fee: 'assets_consumeRecordTypeFee',
};

export const PAYMENT_STATE_TEXTS: Readonly<Record<PaymentState, string>> = {
  authorized: 'assets_consumeRecordStatusAuthorized',
  failed: 'assets_consumeRecordStatusFailed',
  succeed: 'assets_consumeRecordStatusSuccess',
};

type Translate = (key: string) => string;

/**
 * Returns the name of the type. If the app doesn't know the type, returns the exchange's name for
 * it.
 */
export function paymentTypeText({ type }: CardPayment, t: Translate): string {
  const key = Object.hasOwn(PAYMENT_TYPE_TEXTS, type) && PAYMENT_TYPE_TEXTS[type];
  return key ? t(key) : type || '--';
}

/** Text keys, by the numbers that the exchange expects in filters. */
export const TOP_UP_FILTER_TEXTS: Readonly<Record<TopUpFilter, string>> = {
  [TOP_UP_FILTER.underReview]: 'assets_recordsRechargeInReview',
  [TOP_UP_FILTER.failed]: 'assets_recordsRechargeFailed',
  [TOP_UP_FILTER.inProgress]: 'assets_recordsRechargeInProgress',
  [TOP_UP_FILTER.done]: 'assets_recordsRechargeSuccess',
  [TOP_UP_FILTER.cancelled]: 'assets_recordsRechargeCancelled',
};

interface TopUpStateText {
  /** Text key of the name. */
  readonly text: string;
  readonly icon: LucideIcon;
  readonly colour: string;
}

const FAILED: TopUpStateText = {
  text: 'assets_rechargeRecordStatusFailed',
  icon: CircleX,
  colour: 'text-danger',
};
const IN_PROGRESS: TopUpStateText = {
  text: 'assets_rechargeRecordStatusInProgress',
  icon: LoaderCircle,
  colour: 'text-secondary',
};

export const TOP_UP_STATE_LABELS: Readonly<Record<TopUpState, TopUpStateText>> = {
  [TOP_UP_STATE.underReview]: {
    text: 'assets_rechargeRecordStatusInReview',
    icon: Clock,
    colour: 'text-warning',
  },
  [TOP_UP_STATE.refused]: FAILED,
  [TOP_UP_STATE.approved]: IN_PROGRESS,
  [TOP_UP_STATE.inProgress]: IN_PROGRESS,
  [TOP_UP_STATE.done]: {
    text: 'assets_rechargeRecordStatusSuccess',
    icon: CircleCheck,
    colour: 'text-(--price-green)',
  },
  [TOP_UP_STATE.failed]: FAILED,
  [TOP_UP_STATE.cancelled]: {
    text: 'assets_rechargeRecordStatusRevocation',
    icon: Ban,
    colour: 'text-secondary',
  },
};

export const isOpeningFee = ({ type }: CardTopUp) => type === TOP_UP_TYPE.openingFee;

const TYPE_TEXTS: Readonly<Record<number, string>> = {
  [TOP_UP_TYPE.topUp]: 'assets_statementTopUpTitle',
  [TOP_UP_TYPE.openingFee]: 'assets_rechargeRecordTypeOpenCardFee',
};

export function topUpTypeText({ type }: CardTopUp, t: Translate): string {
  const key = TYPE_TEXTS[type ?? 0];
  return key ? t(key) : '--';
}

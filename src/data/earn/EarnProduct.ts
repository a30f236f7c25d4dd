import { readMoment } from '@/lib/dates';
import {
  decimalOrZero,
  flagOrFalse,
  idOrEmpty,
  integerOrNull,
  oneOf,
  orElse,
  type Reader,
  record,
  textForm,
  textOrEmpty,
} from '@/lib/read';

const TYPES = ['FLEXIBLE', 'FIXED'] as const;
export type EarnProductType = (typeof TYPES)[number];

const STATUSES = ['UNPUBLISHED', 'PENDING', 'SUBSCRIBING', 'COMPLETED', 'OFF_SHELF'] as const;
export type EarnProductStatus = (typeof STATUSES)[number];

/** Null for a kind that the app doesn't know. */
export const readType = orElse(oneOf(...TYPES), null);
const readStatus = orElse(oneOf(...STATUSES), null);
export const momentOrNull: Reader<number | null> = orElse(readMoment, null);

/** A product as lists have it, under the exchange's own names. What can't be read is null. */
export const readProduct = record({
  id: textForm,
  productName: textOrEmpty,
  coin: textForm,
  /** A fraction: 0.05 is 5 %. */
  annualRate: decimalOrZero,
  /** In days. */
  lockPeriod: integerOrNull,
  productType: readType,
  startTime: momentOrNull,
  endTime: momentOrNull,
  status: readStatus,
  icon: textOrEmpty,
  /** The address of a small picture. */
  label: textOrEmpty,
});

export type EarnProduct = ReturnType<typeof readProduct>;

const readRule = record({
  subscribeTime: momentOrNull,
  expectedInterestStartTime: momentOrNull,
  interestPayoutTime: momentOrNull,
});

/** One product, and what the user has in it. */
export const readProductDetail = record({
  productName: textOrEmpty,
  /** Its rules, as HTML. */
  details: textOrEmpty,
  coin: textForm,
  productType: readType,
  annualRate: decimalOrZero,
  minPurchaseAmount: decimalOrZero,
  maxPurchaseAmount: decimalOrZero,
  /** Sent as 1 where the first term can be left before its end. */
  allowEarlyRedeem: (value: unknown) => value === 1,
  positionAmount: decimalOrZero,
  positionId: idOrEmpty,
  status: readStatus,
  rule: orElse(readRule, null),
  /** Idle amounts of the coin go into it by themselves. */
  autoSubscribe: flagOrFalse,
});

export type EarnProductDetail = ReturnType<typeof readProductDetail> & {
  readonly productId: string;
};

const SHOWN: readonly (EarnProductStatus | null)[] = ['PENDING', 'SUBSCRIBING', 'COMPLETED'];

export const isShown = ({ status }: EarnProduct) => SHOWN.includes(status);

import { readDateTime } from '@/lib/dates';
import {
  decimalZeroIfMissing,
  flagOrFalse,
  idOrEmpty,
  integerOrNull,
  oneOf,
  orElse,
  type Reader,
  record,
  scalarText,
  textOrEmpty,
} from '@/lib/read';

const TYPES = ['FLEXIBLE', 'FIXED'] as const;
export type EarnProductType = (typeof TYPES)[number];

const STATUSES = ['UNPUBLISHED', 'PENDING', 'SUBSCRIBING', 'COMPLETED', 'OFF_SHELF'] as const;
export type EarnProductStatus = (typeof STATUSES)[number];

/** Null for types that this version of the app doesn't know. */
export const readProductType = orElse(oneOf(...TYPES), null);
const readStatus = orElse(oneOf(...STATUSES), null);
export const dateTimeOrNull: Reader<number | null> = orElse(readDateTime, null);

/**
 * Reads a product from a list, with the exchange's field names. Rates, times and codes that can't
 * be read are null.
 */
export const readProduct = record({
  id: scalarText,
  productName: textOrEmpty,
  coin: scalarText,
  /** Fraction: 0.05 is 5 %. */
  annualRate: decimalZeroIfMissing,
  /** In days. */
  lockPeriod: integerOrNull,
  productType: readProductType,
  startTime: dateTimeOrNull,
  endTime: dateTimeOrNull,
  status: readStatus,
  icon: textOrEmpty,
  /** URL of a badge image, or empty. */
  label: textOrEmpty,
});

export type EarnProduct = ReturnType<typeof readProduct>;

const readRule = record({
  subscribeTime: dateTimeOrNull,
  expectedInterestStartTime: dateTimeOrNull,
  interestPayoutTime: dateTimeOrNull,
});

/** Reads the details of a product, and how much of it the user holds. */
export const readProductDetail = record({
  productName: textOrEmpty,
  /** Rules of the product, as HTML. */
  details: textOrEmpty,
  coin: scalarText,
  productType: readProductType,
  annualRate: decimalZeroIfMissing,
  minPurchaseAmount: decimalZeroIfMissing,
  maxPurchaseAmount: decimalZeroIfMissing,
  /** The exchange sends 1 if the coins can be redeemed before the end of the first term. */
  allowEarlyRedeem: (value: unknown) => value === 1,
  positionAmount: decimalZeroIfMissing,
  positionId: idOrEmpty,
  status: readStatus,
  rule: orElse(readRule, null),
  /** Whether idle amounts of the coin are added to the product automatically. */
  autoSubscribe: flagOrFalse,
});

export type EarnProductDetail = ReturnType<typeof readProductDetail> & {
  readonly productId: string;
};

const VISIBLE_STATUSES: readonly (EarnProductStatus | null)[] = [
  'PENDING',
  'SUBSCRIBING',
  'COMPLETED',
];

export const isVisibleProduct = ({ status }: EarnProduct) => VISIBLE_STATUSES.includes(status);

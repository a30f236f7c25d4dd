import {
  decimalZeroIfMissing,
  flagOrFalse,
  idOrEmpty,
  oneOf,
  orElse,
  record,
  textOrEmpty,
} from '@/lib/read';
import { dateTimeOrNull, readProductType } from './EarnProduct';

/**
 * Reads the user's position in an earn product, with the exchange's field names. Amounts, rates and
 * codes that can't be read are null.
 */
export const readPosition = record({
  /** Empty if the exchange sends none. Such a position can't be opened or redeemed. */
  positionId: idOrEmpty,
  productId: idOrEmpty,
  productName: textOrEmpty,
  productType: readProductType,
  /** Fraction: 0.05 is 5 %. */
  annualRate: decimalZeroIfMissing,
  totalAmount: decimalZeroIfMissing,
  cumulativeIncome: decimalZeroIfMissing,
  yesterdayIncome: decimalZeroIfMissing,
  /** Only for fixed products: whether the next term starts automatically. */
  autoReinvest: flagOrFalse,
  status: orElse(oneOf('HOLDING', 'REDEEMED'), null),
  /** End of the term of a fixed position. 0 counts as not set. */
  principalReleaseTime: (value: unknown) => dateTimeOrNull(value) || null,
  symbol: textOrEmpty,
  /** Coin in which interest is paid. */
  settleSymbol: textOrEmpty,
  icon: textOrEmpty,
});

export type EarnPosition = ReturnType<typeof readPosition>;

import {
  decimalOrZero,
  flagOrFalse,
  idOrEmpty,
  oneOf,
  orElse,
  record,
  textOrEmpty,
} from '@/lib/read';
import { momentOrNull, readType } from './EarnProduct';

/** What the user has in a product, under the exchange's own names. What can't be read is null. */
export const readPosition = record({
  /** Without one it can't be opened or redeemed. */
  positionId: idOrEmpty,
  productId: idOrEmpty,
  productName: textOrEmpty,
  productType: readType,
  /** A fraction: 0.05 is 5 %. */
  annualRate: decimalOrZero,
  totalAmount: decimalOrZero,
  cumulativeIncome: decimalOrZero,
  yesterdayIncome: decimalOrZero,
  /** Of a fixed one: the next term begins by itself. */
  autoReinvest: flagOrFalse,
  status: orElse(oneOf('HOLDING', 'REDEEMED'), null),
  /** End of the term of a fixed position. 0 counts as not set. */
  principalReleaseTime: (sent: unknown) => momentOrNull(sent) || null,
  symbol: textOrEmpty,
  /** The coin in which it earns. */
  settleSymbol: textOrEmpty,
  icon: textOrEmpty,
});

export type EarnPosition = ReturnType<typeof readPosition>;

import { Decimal, maxDecimal, minDecimal } from '../decimal';
import {
  divideOrNull,
  type NullableDecimal,
  type OptionalDecimal,
  whenKnown,
} from './nullableDecimals';

export type Side = 'long' | 'short';

/** Risk parameters of a contract. If a rate is missing, the exchange's default applies. */
export interface ContractTerms {
  /** Maintenance margin rate. */
  keepRate?: OptionalDecimal;
  maxFeeRate?: OptionalDecimal;
  /** Factor for profits. 1 for contracts that are settled in USDT or USDC. */
  marginRate?: OptionalDecimal;
  /**
   * Whether the contract is settled in its base coin. Its positions are then counted in the quote
   * coin, and profits in the base coin.
   */
  inverse?: boolean;
}

/** Position as the calculations in this folder need it. */
export interface Holding extends ContractTerms {
  side: Side;
  /** Number of contracts × coins per contract. */
  quantity: OptionalDecimal;
  entryPrice: OptionalDecimal;
  margin?: OptionalDecimal;
}

export const ZERO = new Decimal(0);
export const ONE = new Decimal(1);

export const signOf = (side: Side) => new Decimal(side === 'long' ? 1 : -1);
export const keepRateOf = (terms: ContractTerms) => terms.keepRate ?? new Decimal('0.005');
export const maxFeeRateOf = (terms: ContractTerms) => terms.maxFeeRate ?? new Decimal('0.00075');
/** Returns a loss as a negative number, and 0 for a profit. */
export const lossOf = (profit: Decimal) => minDecimal(profit, ZERO);
export const clampAtZero = (value: Decimal) => maxDecimal(value, ZERO);

/** Returns the value of a position in the quote coin. */
export const positionValue = (
  holding: Pick<Holding, 'quantity' | 'inverse'>,
  price: OptionalDecimal,
): NullableDecimal =>
  whenKnown({ quantity: holding.quantity, price }, ({ quantity, price }) =>
    holding.inverse ? quantity : quantity.times(price),
  );

/** Returns the size of a position in the base coin. */
export const positionSize = (
  holding: Pick<Holding, 'quantity' | 'inverse'>,
  price: OptionalDecimal,
): NullableDecimal =>
  holding.inverse
    ? whenKnown({ quantity: holding.quantity, price }, ({ quantity, price }) =>
        divideOrNull(quantity, price),
      )
    : (holding.quantity ?? null);

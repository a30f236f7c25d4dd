import { Decimal, maxDecimal, minDecimal } from '../decimal';
import { type Figure, type Given, quotient, whenKnown } from './figure';

export type Side = 'long' | 'short';

/** What a contract says of risk. A rate that it leaves out has the exchange's usual value. */
export interface ContractTerms {
  keepRate?: Given;
  maxFeeRate?: Given;
  marginRate?: Given;
  /** Settled in its base coin: contracts are counted in the quote coin, profit in the base coin. */
  inverse?: boolean;
}

/** A position as the formulas see it. */
export interface Holding extends ContractTerms {
  side: Side;
  /** Contracts times the coins in one contract. */
  quantity: Given;
  entryPrice: Given;
  /** The position's own margin. */
  margin?: Given;
}

export const ZERO = new Decimal(0);
export const ONE = new Decimal(1);

export const signOf = (side: Side) => new Decimal(side === 'long' ? 1 : -1);
export const keepRateOf = (terms: ContractTerms) => terms.keepRate ?? new Decimal('0.005');
export const maxFeeRateOf = (terms: ContractTerms) => terms.maxFeeRate ?? new Decimal('0.00075');
export const lossOf = (profit: Decimal) => minDecimal(profit, ZERO);
export const notBelowZero = (value: Decimal) => maxDecimal(value, ZERO);

/** In the quote coin. */
export const positionValue = (
  holding: Pick<Holding, 'quantity' | 'inverse'>,
  price: Given,
): Figure =>
  whenKnown({ quantity: holding.quantity, price }, ({ quantity, price }) =>
    holding.inverse ? quantity : quantity.times(price),
  );

/** In the base coin. */
export const positionSize = (
  holding: Pick<Holding, 'quantity' | 'inverse'>,
  price: Given,
): Figure =>
  holding.inverse
    ? whenKnown({ quantity: holding.quantity, price }, ({ quantity, price }) =>
        quotient(quantity, price),
      )
    : (holding.quantity ?? null);

import { type Decimal, decimalSetScale } from '../decimal';

interface Purchase {
  /** All that is paid, fees included. */
  readonly amount: Decimal;
  /** The provider's own, and that of the network over which the coins come. */
  readonly ownFee: Decimal;
  readonly networkFee: Decimal;
  /** Of one coin, in the money paid with. */
  readonly price: Decimal;
}

/** What the fees leave buys coins. */
export function quoteOf({ amount, ownFee, networkFee, price }: Purchase, coinDecimals: number) {
  const fee = ownFee.plus(networkFee);
  const spent = amount.minus(fee);
  return { fee, spent, quantity: decimalSetScale(spent.div(price), coinDecimals) };
}

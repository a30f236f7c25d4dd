import { type Decimal, decimalSetScale } from '../decimal';

interface Purchase {
  /** Total that the user pays, including fees. */
  readonly amount: Decimal;
  /** Fee of the payment provider, and fee of the network that transfers the coins. */
  readonly providerFee: Decimal;
  readonly networkFee: Decimal;
  /** Price of one coin, in the currency that the user pays with. */
  readonly price: Decimal;
}

/** Calculates how many coins the user gets after fees. */
export function calculateQuote(
  { amount, providerFee, networkFee, price }: Purchase,
  coinDecimals: number,
) {
  const fee = providerFee.plus(networkFee);
  const spent = amount.minus(fee);
  return { fee, spent, quantity: decimalSetScale(spent.div(price), coinDecimals) };
}

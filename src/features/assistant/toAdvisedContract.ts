import type { Contract } from '@/data/futures/account';
import { liveLastPrice, useFullTicker } from '@/data/markets';
import { type AdvisedContract, roundContractPrice } from '@/lib/assistant';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import type { NullableDecimal } from '@/lib/futures';
import { contractFormatters } from '@/views/futures';

/** Converts a contract to what the calculations in `lib/assistant` need. */
export const toAdvisedContract = ({ multiplier, pricePrecision }: Contract): AdvisedContract => ({
  multiplier: new Decimal(multiplier),
  priceDecimals: pricePrecision,
});

/** Returns null while there is no live price. */
export const useLastPrice = (symbol: string): NullableDecimal =>
  tryParseDecimal(useFullTicker('future', symbol, liveLastPrice));

/** Formats an advised price as it would be sent, rounded to the contract's precision. */
export function advisedPriceText(price: NullableDecimal, contract: Contract | undefined): string {
  const roundedPrice = contract ? roundContractPrice(price, toAdvisedContract(contract)) : price;
  return contractFormatters(contract).price(roundedPrice);
}

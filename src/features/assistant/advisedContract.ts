import type { Contract } from '@/data/futures/account';
import { liveLastPrice, useFullTicker } from '@/data/markets';
import { type AdvisedContract, contractPrice } from '@/lib/assistant';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import type { Figure } from '@/lib/futures';
import { contractFigures } from '@/views/futures';

/** A contract as advice is counted in it. */
export const advisedContract = ({ multiplier, pricePrecision }: Contract): AdvisedContract => ({
  multiplier: new Decimal(multiplier),
  pricePlaces: pricePrecision,
});

/** Null while there is no live one. */
export const useLastPrice = (symbol: string): Figure =>
  tryParseDecimal(useFullTicker('future', symbol, liveLastPrice));

/** As it would be sent: rounded to what the contract can have. */
export function advisedPriceText(price: Figure, contract: Contract | undefined): string {
  const sent = contract ? contractPrice(price, advisedContract(contract)) : price;
  return contractFigures(contract).price(sent);
}

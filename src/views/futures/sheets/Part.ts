import type { Contract } from '@/data/futures/account';
import { Decimal, minDecimal, tryParseDecimal } from '@/lib/decimal';
import { coinsIn, contractsIn, type Figure, shareOfMost } from '@/lib/futures';

/**
 * A part of a position: coins as they were typed, or a share in percent of what there was when it was
 * chosen. If there is less now, of that: a share doesn't grow with the position, except for all of it.
 */
export type Part = { readonly ratio: number; readonly of: Figure } | { readonly coins: string };

export const ALL: Part = { ratio: 100, of: null };

const ONE = new Decimal(1);

/** In whole contracts, and never more than there are. */
export function contractsOfPart(part: Part, most: Figure, { multiplier }: Contract): Figure {
  if ('ratio' in part) {
    const { ratio, of } = part;
    const base = most && of && ratio < 100 ? minDecimal(most, of) : most;
    return contractsIn(shareOfMost(base, new Decimal(ratio)), ONE);
  }
  const typed = contractsIn(tryParseDecimal(part.coins), new Decimal(multiplier));
  return typed && most && minDecimal(typed, most);
}

/** What was typed for a part: never more than there is, and never a share, whatever is added later. */
export const typedPart = (text: string, mostCoins: Figure): Part => {
  const coins = tryParseDecimal(text);
  return { coins: coins && mostCoins && coins.gt(mostCoins) ? mostCoins.toString() : text };
};

export const coinsOfPart = (part: Part, most: Figure, contract: Contract): Figure =>
  coinsIn(contractsOfPart(part, most, contract), new Decimal(contract.multiplier));

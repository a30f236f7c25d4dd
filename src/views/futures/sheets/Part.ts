import type { Contract } from '@/data/futures/account';
import { Decimal, minDecimal, tryParseDecimal } from '@/lib/decimal';
import { coinsIn, contractsIn, type Figure, shareOfMost } from '@/lib/futures';

/** A part of a position: a share of it in percent, or coins as they were typed. */
export type Part = { readonly ratio: number } | { readonly coins: string };

export const ALL: Part = { ratio: 100 };

const ONE = new Decimal(1);

/** In whole contracts, and never more than there are. */
export function contractsOfPart(part: Part, most: Figure, { multiplier }: Contract): Figure {
  if ('ratio' in part) return contractsIn(shareOfMost(most, new Decimal(part.ratio)), ONE);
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

import type { Contract } from '@/data/futures/account';
import { Decimal, minDecimal, tryParseDecimal } from '@/lib/decimal';
import {
  coinsToContracts,
  contractsToCoins,
  type NullableDecimal,
  percentOfMax,
} from '@/lib/futures';

/**
 * Part of a position: the typed number of coins, or a percentage (`ratio`) of the size at the time
 * of the choice (`of`). If the position shrinks, the percentage applies to the smaller size. If it
 * grows, only 100 % grows with it.
 */
export type PositionPart =
  { readonly ratio: number; readonly of: NullableDecimal } | { readonly coins: string };

export const WHOLE_POSITION: PositionPart = { ratio: 100, of: null };

const ONE = new Decimal(1);

/** Returns the part in whole contracts, limited to `most`. */
export function contractsOfPart(
  part: PositionPart,
  most: NullableDecimal,
  { multiplier }: Contract,
): NullableDecimal {
  if ('ratio' in part) {
    const { ratio, of } = part;
    const base = most && of && ratio < 100 ? minDecimal(most, of) : most;
    return coinsToContracts(percentOfMax(base, new Decimal(ratio)), ONE);
  }
  const typed = coinsToContracts(tryParseDecimal(part.coins), new Decimal(multiplier));
  return typed && most && minDecimal(typed, most);
}

/**
 * Returns the part for a typed number of coins, limited to `mostCoins`. Unlike 100 %, it never
 * grows with the position.
 */
export const typedPart = (text: string, mostCoins: NullableDecimal): PositionPart => {
  const coins = tryParseDecimal(text);
  return { coins: coins && mostCoins && coins.gt(mostCoins) ? mostCoins.toString() : text };
};

export const coinsOfPart = (
  part: PositionPart,
  most: NullableDecimal,
  contract: Contract,
): NullableDecimal =>
  contractsToCoins(contractsOfPart(part, most, contract), new Decimal(contract.multiplier));

import type { Contract } from '@/data/futures/account';
import { Decimal, minDecimal, tryParseDecimal } from '@/lib/decimal';
import {
  coinsToContracts,
  contractsToCoins,
  type NullableDecimal,
  percentOfMax,
} from '@/lib/futures';

/**
 * Part of a position: a typed number of coins, or a percentage. `sizeWhenSelected` is the size of
 * the position when the user selected the percentage, in contracts. If the position shrinks, the
 * percentage applies to the smaller size. If it grows, only 100 % grows with it.
 */
export type PositionPart =
  | { readonly percent: number; readonly sizeWhenSelected: NullableDecimal }
  | { readonly coins: string };

export const WHOLE_POSITION: PositionPart = { percent: 100, sizeWhenSelected: null };

const ONE = new Decimal(1);

/** Returns the part in whole contracts, limited to `maxContracts`. */
export function contractsOfPart(
  part: PositionPart,
  maxContracts: NullableDecimal,
  { multiplier }: Contract,
): NullableDecimal {
  if ('percent' in part) {
    const { percent, sizeWhenSelected } = part;
    const base =
      maxContracts && sizeWhenSelected && percent < 100
        ? minDecimal(maxContracts, sizeWhenSelected)
        : maxContracts;
    return coinsToContracts(percentOfMax(base, new Decimal(percent)), ONE);
  }
  const typed = coinsToContracts(tryParseDecimal(part.coins), new Decimal(multiplier));
  return typed && maxContracts && minDecimal(typed, maxContracts);
}

/**
 * Returns the part for a typed number of coins, limited to `maxCoins`. Unlike 100 %, it never
 * grows with the position.
 */
export const typedPart = (text: string, maxCoins: NullableDecimal): PositionPart => {
  const coins = tryParseDecimal(text);
  return { coins: coins && maxCoins && coins.gt(maxCoins) ? maxCoins.toString() : text };
};

export const coinsOfPart = (
  part: PositionPart,
  maxContracts: NullableDecimal,
  contract: Contract,
): NullableDecimal =>
  contractsToCoins(contractsOfPart(part, maxContracts, contract), new Decimal(contract.multiplier));

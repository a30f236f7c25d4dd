import { Decimal } from '@/lib/decimal';
import {
  accountNormal,
  balanceForContract,
  crossLiquidationPrice,
  crossMarginRatio,
  isolatedLiquidationPrice,
  isolatedMarginRatio,
  type MarkedHolding,
} from '@/lib/futures';
import { ZERO } from '../../../ledger/sumOf';
import type { Instrument } from '../../../markets/Instrument';
import { contractId } from '../../markets/futuresInfo';
import { coinAccountOf, holdingOf, isQuotedIn } from '../account/money';
import { markPriceOf } from '../contracts';
import type { Desk } from '../Desk';
import type { Position } from './Position';

const markedAt =
  (now: number) =>
  (position: Position): MarkedHolding => ({
    ...holdingOf(position),
    contractId: contractId(position.contract),
    markPrice: markPriceOf(position.contract, now),
  });

const crossIn = (desk: Desk, coin: string) =>
  desk.positions.filter((position) => position.isCross && isQuotedIn(coin)(position));

/**
 * Returns the liquidation price, rounded down to the contract's decimals. 0 if the position is
 * never liquidated.
 */
export function liquidationPriceOf(desk: Desk, position: Position): Decimal {
  const { contract, isCross } = position;
  const price = isCross
    ? crossPriceOf(desk, contract)
    : isolatedLiquidationPrice(holdingOf(position));
  if (!price || price === 'never') return ZERO;
  return price.toDecimalPlaces(contract.priceDecimals, Decimal.ROUND_DOWN);
}

function crossPriceOf(desk: Desk, contract: Instrument) {
  const positions = crossIn(desk, contract.quote);
  const others = positions.filter((one) => one.contract !== contract).map(markedAt(desk.now()));
  const balance = accountNormal(coinAccountOf(desk, contract.quote));
  const sides = positions.filter((one) => one.contract === contract).map(holdingOf);
  return crossLiquidationPrice(balanceForContract(balance, others), sides);
}

export function marginRatioOf(desk: Desk, position: Position): Decimal {
  const { contract, isCross } = position;
  const now = desk.now();
  if (!isCross) {
    return isolatedMarginRatio(holdingOf(position), markPriceOf(contract, now)) ?? ZERO;
  }
  return crossRatioOf(desk, contract.quote);
}

export const crossRatioOf = (desk: Desk, coin: string): Decimal =>
  crossMarginRatio(
    accountNormal(coinAccountOf(desk, coin)),
    crossIn(desk, coin).map(markedAt(desk.now())),
  ) ?? ZERO;

/**
 * Returns whether the cross positions in a coin have used up their margin, or would do so if
 * `leaving` were transferred out.
 */
export function isCrossExhausted(desk: Desk, coin: string, leaving = ZERO): boolean {
  const balance = accountNormal(coinAccountOf(desk, coin)).minus(leaving);
  const left = balanceForContract(balance, crossIn(desk, coin).map(markedAt(desk.now())));
  return left?.lte(0) ?? false;
}

import { Decimal } from '@/lib/decimal';
import {
  accountNormal,
  crossBalanceBeside,
  crossLiquidationPrice,
  crossMarginRatio,
  isolatedLiquidationPrice,
  isolatedMarginRatio,
  type MarkedHolding,
} from '@/lib/futures';
import { ZERO } from '../../../ledger/sumOf';
import type { Instrument } from '../../../markets/Instrument';
import { contractId } from '../../markets/futuresInfo';
import { coinAccountOf, holdingOf, isIn } from '../account/money';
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
  desk.positions.filter((position) => position.isCross && isIn(coin)(position));

/** Where the exchange takes the position over, in the contract's decimals; 0 for never. */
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
  return crossLiquidationPrice(crossBalanceBeside(balance, others), sides);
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

/** Whether the cross positions of a coin use up all that stands behind them, if so much left it. */
export function isCrossExhausted(desk: Desk, coin: string, leaving = ZERO): boolean {
  const balance = accountNormal(coinAccountOf(desk, coin)).minus(leaving);
  const left = crossBalanceBeside(balance, crossIn(desk, coin).map(markedAt(desk.now())));
  return left?.lte(0) ?? false;
}

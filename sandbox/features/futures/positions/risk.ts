/*
 * Works out how close positions are to being liquidated. An isolated position is judged by its own
 * holding, while the cross positions quoted in one coin share that coin's balance and are judged
 * together. The functions gather holdings, mark prices and the balance at the account's current
 * time and leave the formulas to the futures library. They keep no state of their own.
 */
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
import type { FuturesAccount } from '../FuturesAccount';
import type { Position } from './Position';

/**
 * Takes the time first, so that one reading of the clock prices a whole list of positions at the
 * same moment.
 */
const toMarkedHolding =
  (now: number) =>
  (position: Position): MarkedHolding => ({
    ...holdingOf(position),
    contractId: contractId(position.contract),
    markPrice: markPriceOf(position.contract, now),
  });

const crossPositionsIn = (futuresAccount: FuturesAccount, coin: string) =>
  futuresAccount.positions.filter((position) => position.isCross && isQuotedIn(coin)(position));

/**
 * Returns the liquidation price, rounded down to the contract's decimals. 0 if the position is
 * never liquidated.
 */
export function liquidationPriceOf(futuresAccount: FuturesAccount, position: Position): Decimal {
  const { contract, isCross } = position;
  const price = isCross
    ? crossLiquidationPriceOf(futuresAccount, contract)
    : isolatedLiquidationPrice(holdingOf(position));
  // A missing price and 'never' both become 0, so the caller can't tell them apart.
  if (!price || price === 'never') return ZERO;
  return price.toDecimalPlaces(contract.priceDecimals, Decimal.ROUND_DOWN);
}

function crossLiquidationPriceOf(futuresAccount: FuturesAccount, contract: Instrument) {
  const positions = crossPositionsIn(futuresAccount, contract.quote);
  // The requested contract is left out because its price is the unknown. The others count at their
  // present mark price.
  const others = positions
    .filter((position) => position.contract !== contract)
    .map(toMarkedHolding(futuresAccount.now()));
  const balance = accountNormal(coinAccountOf(futuresAccount, contract.quote));
  // Can hold a long and a short in the same contract, which then share one liquidation price.
  const holdings = positions.filter((position) => position.contract === contract).map(holdingOf);
  return crossLiquidationPrice(balanceForContract(balance, others), holdings);
}

export function marginRatioOf(futuresAccount: FuturesAccount, position: Position): Decimal {
  const { contract, isCross } = position;
  const now = futuresAccount.now();
  if (!isCross) {
    return isolatedMarginRatio(holdingOf(position), markPriceOf(contract, now)) ?? ZERO;
  }
  return crossMarginRatioOf(futuresAccount, contract.quote);
}

export const crossMarginRatioOf = (futuresAccount: FuturesAccount, coin: string): Decimal =>
  crossMarginRatio(
    accountNormal(coinAccountOf(futuresAccount, coin)),
    crossPositionsIn(futuresAccount, coin).map(toMarkedHolding(futuresAccount.now())),
  ) ?? ZERO;

/**
 * Returns whether the cross positions in a coin have used up their margin, or would do so if
 * `amount` were transferred out.
 */
export function isCrossExhausted(
  futuresAccount: FuturesAccount,
  coin: string,
  amount = ZERO,
): boolean {
  // Transferring 30 out of a balance of 100 is checked as if 70 were left.
  const balance = accountNormal(coinAccountOf(futuresAccount, coin)).minus(amount);
  const remaining = balanceForContract(
    balance,
    crossPositionsIn(futuresAccount, coin).map(toMarkedHolding(futuresAccount.now())),
  );
  // Exactly 0 left counts as exhausted, a missing result doesn't.
  return remaining?.lte(0) ?? false;
}

import { Decimal } from '@/lib/decimal';
import { closedReturn, keepRateOf, realisedProfit, returnOnMargin } from '@/lib/futures';
import { holdingOf, profitOf } from '../futures/account/money';
import { cutPrice, MAX_FEE_RATE, markPriceOf, multiplierOf } from '../futures/contracts';
import type { Desk } from '../futures/Desk';
import { contractNames, shareText, text } from '../futures/orders/orderRecord';
import type { Position } from '../futures/positions/Position';
import { liquidationPriceOf, marginRatioOf } from '../futures/positions/risk';
import type { Copy } from './copies/Copy';
import type { Leader } from './leaders/Leader';

const sideAndManner = ({ side, isCross }: Position) => ({
  side: side === 'long' ? 'BUY' : 'SELL',
  positionType: isCross ? 1 : 2,
});

/** An open position of a copy. */
export function copiedPosition(desk: Desk, position: Position) {
  const { id, contract, leverage, contracts, entryPrice, margin } = position;
  const profit = profitOf(desk, position);
  const { contractId, symbol, multiplier } = contractNames(contract);
  return {
    positionId: String(id),
    contractId,
    marginRate: shareText(marginRatioOf(desk, position)),
    leverage,
    ...sideAndManner(position),
    volume: text(contracts),
    openAvgPrice: text(entryPrice),
    positionMargin: text(margin),
    tagPrice: text(markPriceOf(contract, desk.now())),
    unrealizedPnl: text(profit),
    unrealizedRoi: shareText(returnOnMargin(profit, margin)),
    symbol,
    multiplier,
    reducePrice: text(liquidationPriceOf(desk, position)),
    keepRate: text(keepRateOf(holdingOf(position))),
    maxFeeRate: text(MAX_FEE_RATE),
  };
}

/** Closed as a whole or in part, the latest first. */
export const endedPositions = ({ closed, positions }: Desk): Position[] =>
  [...closed, ...positions.filter(({ closedContracts }) => closedContracts.gt(0))].toSorted(
    (one, other) => (other.closedAt ?? 0) - (one.closedAt ?? 0),
  );

const averageOf = ({ contract, closingSum, closedContracts }: Position) =>
  text(cutPrice(contract, closingSum.div(closedContracts)));

const wholeOf = ({ contracts, closedContracts }: Position) => contracts.plus(closedContracts);

/** In percent. */
function returnOf(position: Position) {
  const { contract, entryPrice, leverage, tradeFee } = position;
  const share = closedReturn({
    realisedProfit: realisedProfit(position),
    quantity: wholeOf(position).times(multiplierOf(contract)),
    entryPrice,
    leverage: new Decimal(leverage),
    tradeFee,
  });
  return text(share?.times(100).toDecimalPlaces(4));
}

export function copyHistoryRecord(position: Position, { leader }: Copy) {
  const { contract, contracts, closedContracts, entryPrice, leverage } = position;
  const { symbol, multiplier, contractOtherName } = contractNames(contract);
  return {
    leaderUid: leader.uid,
    contract: contractOtherName,
    symbol,
    multiplier,
    ...sideAndManner(position),
    leverageLevel: leverage,
    volume: text(contracts),
    totalVolume: text(wholeOf(position)),
    closedVolume: text(closedContracts),
    openPrice: text(entryPrice),
    openEndPrice: text(entryPrice),
    closePrice: averageOf(position),
    closeAvgPrice: averageOf(position),
    closeProfit: text(realisedProfit(position)),
    closePnl: text(position.closeProfit),
    tradeFee: text(position.tradeFee),
    capitalFee: text(position.capitalFee),
    yieldRate: returnOf(position),
    openTime: position.openedAt,
    closeTime: position.closedAt,
    status: contracts.isZero() ? 0 : 1,
  };
}

/** What tells how large a position is; profit and return do so together. */
const whenShown = <Fields extends object>(isShown: boolean, fields: Fields) =>
  isShown ? fields : {};

export function leaderPosition({ desk }: Leader, position: Position, showsSize: boolean) {
  const { id, contract, contracts, closedContracts, entryPrice, leverage, margin } = position;
  const { symbol, multiplier } = contractNames(contract);
  const profit = profitOf(desk, position);
  const realised = text(realisedProfit(position));
  return {
    id: String(id),
    symbol,
    multiplier,
    ...sideAndManner(position),
    leverageLevel: String(leverage),
    openPrice: text(entryPrice),
    indexPrice: text(markPriceOf(contract, desk.now())),
    reducePrice: text(liquidationPriceOf(desk, position)),
    yieldRate: shareText(returnOnMargin(profit, margin)),
    status: 1,
    ctime: String(position.openedAt),
    mtime: String(position.closedAt ?? position.openedAt),
    ...whenShown(showsSize, {
      volume: text(contracts),
      totalVolume: text(wholeOf(position)),
      closeVolume: text(closedContracts),
      marginRate: shareText(marginRatioOf(desk, position)),
      openAmount: text(margin),
      positionValue: text(contracts.times(multiplierOf(contract)).times(entryPrice)),
      unRealizedAmount: text(profit),
      realizedAmount: realised,
      historyRealizedAmount: realised,
      closeProfit: text(position.closeProfit),
      tradeFee: text(position.tradeFee),
      capitalFee: text(position.capitalFee),
      settleProfit: '0',
    }),
  };
}

export function leaderHistoryRecord(position: Position, showsSize: boolean) {
  const { contract, contracts, closedContracts, entryPrice, leverage } = position;
  const { symbol, multiplier, contractOtherName } = contractNames(contract);
  return {
    contractOtherName,
    symbol,
    multiplier,
    ...sideAndManner(position),
    leverageLevel: leverage,
    status: contracts.isZero() ? 0 : 1,
    openPrice: text(entryPrice),
    openEndPrice: text(entryPrice),
    closePrice: averageOf(position),
    yieldRate: returnOf(position),
    ctime: position.openedAt,
    mtime: position.closedAt,
    ...whenShown(showsSize, {
      totalVolume: text(wholeOf(position)),
      closeVolume: text(closedContracts),
      historyRealizedAmount: text(realisedProfit(position)),
      closeProfit: text(position.closeProfit),
      tradeFee: text(position.tradeFee),
      capitalFee: text(position.capitalFee),
    }),
  };
}

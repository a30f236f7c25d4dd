import { Decimal } from '@/lib/decimal';
import { closedReturn, keepRateOf, realisedProfit, returnOnMargin } from '@/lib/futures';
import { holdingOf, unrealisedProfitOf } from '../futures/account/money';
import { cutPrice, MAX_FEE_RATE, markPriceOf, multiplierOf } from '../futures/contracts';
import type { FuturesAccount } from '../futures/FuturesAccount';
import { contractFields, ratioText, textOrZero } from '../futures/orders/orderRecord';
import type { Position } from '../futures/positions/Position';
import { liquidationPriceOf, marginRatioOf } from '../futures/positions/risk';
import type { Copy } from './copies/Copy';
import type { Leader } from './leaders/Leader';

const sideAndMarginMode = ({ side, isCross }: Position) => ({
  side: side === 'long' ? 'BUY' : 'SELL',
  positionType: isCross ? 1 : 2,
});

/** Returns the record of an open position in a copy, as the follower sees it. */
export function copyPositionRecord(futuresAccount: FuturesAccount, position: Position) {
  const { id, contract, leverage, contracts, entryPrice, margin } = position;
  const profit = unrealisedProfitOf(futuresAccount, position);
  const { contractId, symbol, multiplier } = contractFields(contract);
  return {
    positionId: String(id),
    contractId,
    marginRate: ratioText(marginRatioOf(futuresAccount, position)),
    leverage,
    ...sideAndMarginMode(position),
    volume: textOrZero(contracts),
    openAvgPrice: textOrZero(entryPrice),
    positionMargin: textOrZero(margin),
    tagPrice: textOrZero(markPriceOf(contract, futuresAccount.now())),
    unrealizedPnl: textOrZero(profit),
    unrealizedRoi: ratioText(returnOnMargin(profit, margin)),
    symbol,
    multiplier,
    reducePrice: textOrZero(liquidationPriceOf(futuresAccount, position)),
    keepRate: textOrZero(keepRateOf(holdingOf(position))),
    maxFeeRate: textOrZero(MAX_FEE_RATE),
  };
}

/** Returns all positions that are closed at least in part, last closed first. */
export const positionsWithClosings = ({ closedPositions, positions }: FuturesAccount): Position[] =>
  [
    ...closedPositions,
    ...positions.filter(({ closedContracts }) => closedContracts.gt(0)),
  ].toSorted((one, other) => (other.closedAt ?? 0) - (one.closedAt ?? 0));

const averageClosingPrice = ({ contract, closingSum, closedContracts }: Position) =>
  textOrZero(cutPrice(contract, closingSum.div(closedContracts)));

const totalContracts = ({ contracts, closedContracts }: Position) =>
  contracts.plus(closedContracts);

/** Calculates the return on a position, in percent. */
function returnOf(position: Position) {
  const { contract, entryPrice, leverage, tradeFee } = position;
  const fraction = closedReturn({
    realisedProfit: realisedProfit(position),
    quantity: totalContracts(position).times(multiplierOf(contract)),
    entryPrice,
    leverage: new Decimal(leverage),
    tradeFee,
  });
  return textOrZero(fraction?.times(100).toDecimalPlaces(4));
}

export function copyHistoryPositionRecord(position: Position, { leader }: Copy) {
  const { contract, contracts, closedContracts, entryPrice, leverage } = position;
  const { symbol, multiplier, contractOtherName } = contractFields(contract);
  return {
    leaderUid: leader.uid,
    contract: contractOtherName,
    symbol,
    multiplier,
    ...sideAndMarginMode(position),
    leverageLevel: leverage,
    volume: textOrZero(contracts),
    totalVolume: textOrZero(totalContracts(position)),
    closedVolume: textOrZero(closedContracts),
    openPrice: textOrZero(entryPrice),
    openEndPrice: textOrZero(entryPrice),
    closePrice: averageClosingPrice(position),
    closeAvgPrice: averageClosingPrice(position),
    closeProfit: textOrZero(realisedProfit(position)),
    closePnl: textOrZero(position.closeProfit),
    tradeFee: textOrZero(position.tradeFee),
    capitalFee: textOrZero(position.capitalFee),
    yieldRate: returnOf(position),
    openTime: position.openedAt,
    closeTime: position.closedAt,
    status: contracts.isZero() ? 0 : 1,
  };
}

/**
 * Returns `fields`, or none if the lead trader hides position sizes. The fields include profits,
 * because profit and return together reveal the size.
 */
const whenVisible = <Fields extends object>(isVisible: boolean, fields: Fields) =>
  isVisible ? fields : {};

export function leaderPositionRecord(
  { futuresAccount }: Leader,
  position: Position,
  showsSize: boolean,
) {
  const { id, contract, contracts, closedContracts, entryPrice, leverage, margin } = position;
  const { symbol, multiplier } = contractFields(contract);
  const profit = unrealisedProfitOf(futuresAccount, position);
  const realised = textOrZero(realisedProfit(position));
  return {
    id: String(id),
    symbol,
    multiplier,
    ...sideAndMarginMode(position),
    leverageLevel: String(leverage),
    openPrice: textOrZero(entryPrice),
    indexPrice: textOrZero(markPriceOf(contract, futuresAccount.now())),
    reducePrice: textOrZero(liquidationPriceOf(futuresAccount, position)),
    yieldRate: ratioText(returnOnMargin(profit, margin)),
    status: 1,
    ctime: String(position.openedAt),
    mtime: String(position.closedAt ?? position.openedAt),
    ...whenVisible(showsSize, {
      volume: textOrZero(contracts),
      totalVolume: textOrZero(totalContracts(position)),
      closeVolume: textOrZero(closedContracts),
      marginRate: ratioText(marginRatioOf(futuresAccount, position)),
      openAmount: textOrZero(margin),
      positionValue: textOrZero(contracts.times(multiplierOf(contract)).times(entryPrice)),
      unRealizedAmount: textOrZero(profit),
      realizedAmount: realised,
      historyRealizedAmount: realised,
      closeProfit: textOrZero(position.closeProfit),
      tradeFee: textOrZero(position.tradeFee),
      capitalFee: textOrZero(position.capitalFee),
      settleProfit: '0',
    }),
  };
}

export function leaderHistoryPositionRecord(position: Position, showsSize: boolean) {
  const { contract, contracts, closedContracts, entryPrice, leverage } = position;
  const { symbol, multiplier, contractOtherName } = contractFields(contract);
  return {
    contractOtherName,
    symbol,
    multiplier,
    ...sideAndMarginMode(position),
    leverageLevel: leverage,
    status: contracts.isZero() ? 0 : 1,
    openPrice: textOrZero(entryPrice),
    openEndPrice: textOrZero(entryPrice),
    closePrice: averageClosingPrice(position),
    yieldRate: returnOf(position),
    ctime: position.openedAt,
    mtime: position.closedAt,
    ...whenVisible(showsSize, {
      totalVolume: textOrZero(totalContracts(position)),
      closeVolume: textOrZero(closedContracts),
      historyRealizedAmount: textOrZero(realisedProfit(position)),
      closeProfit: textOrZero(position.closeProfit),
      tradeFee: textOrZero(position.tradeFee),
      capitalFee: textOrZero(position.capitalFee),
    }),
  };
}

import type { JsonObject } from '@bufbuild/protobuf';
import { maxDecimal, minDecimal } from '@/lib/decimal';
import { keepRateOf, positionValue, realisedProfit, returnOnMargin } from '@/lib/futures';
import type { Instrument } from '../../../markets/Instrument';
import { contractId } from '../../markets/futuresInfo';
import { availableOf, holdingOf, spareMarginOf, unrealisedProfitOf } from '../account/money';
import { MAX_FEE_RATE, markPriceOf } from '../contracts';
import type { FuturesAccount } from '../FuturesAccount';
import { contractFields, positionSettingCodes, ratioText, textOrZero } from '../orders/orderRecord';
import { isTriggeredAbove, targetsOf } from '../targets/targets';
import type { Position } from './Position';
import { closableOf } from './positions';
import { liquidationPriceOf, marginRatioOf } from './risk';

/** Returns an open position as the lists and the stream send it. */
export function positionRecord(futuresAccount: FuturesAccount, position: Position): JsonObject {
  const { contract, contracts, margin, entryPrice, leverage } = position;
  const mark = markPriceOf(contract, futuresAccount.now());
  const holding = holdingOf(position);
  const profit = unrealisedProfitOf(futuresAccount, position);
  const realised = textOrZero(realisedProfit(position));
  return {
    id: position.id,
    ...contractFields(contract),
    ...positionSettingCodes(position),
    orderSide: position.side === 'long' ? 'BUY' : 'SELL',
    leverageLevel: leverage,
    positionVolume: textOrZero(contracts),
    canCloseVolume: textOrZero(closableOf(futuresAccount, position)),
    closeVolume: textOrZero(position.closedContracts),
    openAvgPrice: textOrZero(entryPrice),
    indexPrice: textOrZero(mark),
    reducePrice: textOrZero(liquidationPriceOf(futuresAccount, position)),
    openAmount: textOrZero(margin),
    holdAmount: textOrZero(margin),
    marginRate: ratioText(marginRatioOf(futuresAccount, position)),
    unRealizedAmount: textOrZero(profit),
    openRealizedAmount: textOrZero(profit),
    returnRate: ratioText(returnOnMargin(profit, margin)),
    positionBalance: textOrZero(positionValue(holding, mark)),
    canUseAmount: textOrZero(availableOf(futuresAccount, contract.quote)),
    canSubMarginAmount: textOrZero(
      position.isCross ? null : spareMarginOf(futuresAccount, position),
    ),
    keepRate: textOrZero(keepRateOf(holding)),
    maxFeeRate: textOrZero(MAX_FEE_RATE),
    closeProfit: textOrZero(position.closeProfit),
    tradeFee: textOrZero(position.tradeFee),
    capitalFee: textOrZero(position.capitalFee),
    settleProfit: '0',
    shareAmount: '0',
    realizedAmount: realised,
    historyRealizedAmount: realised,
    profitRealizedAmount: realised,
    adlLevel: adlLevelOf(Number(returnOnMargin(profit, margin) ?? 0)),
    orderUnitType: 2,
    ...nearestTargets(futuresAccount, position),
  };
}

/**
 * Returns the rank in auto-deleveraging, from 1 to 5. If the exchange has to cover a loss, it
 * reduces positions with rank 5 first: those with the highest return on margin.
 */
const adlLevelOf = (roi: number) => Math.min(5, Math.max(1, 2 + Math.floor(roi * 4)));

/**
 * The exchange calls the nearest trigger price above the market `triggerMinPrice`, and the nearest
 * one below it `triggerMaxPrice`.
 */
function nearestTargets(futuresAccount: FuturesAccount, position: Position): JsonObject {
  const targets = targetsOf(futuresAccount, position).filter(({ trail }) => !trail);
  const [above, below] = [true, false].map((isAbove) =>
    targets
      .filter(({ kind, buys }) => isTriggeredAbove(kind, buys) === isAbove)
      .map(({ triggerPrice }) => triggerPrice),
  );
  return {
    ...(above?.length && { triggerMinPrice: textOrZero(above.reduce(minDecimal)) }),
    ...(below?.length && { triggerMaxPrice: textOrZero(below.reduce(maxDecimal)) }),
  };
}

/** Returns the data about a position's contract that the stream sends. */
export const contractConfig = ({ fees }: FuturesAccount, contract: Instrument): JsonObject => ({
  ...contractFields(contract),
  id: contractId(contract),
  contractType: 'E',
  deliveryKind: '0',
  multiplierCoin: contract.coin.name,
  marginRate: 1,
  openTakerFee: fees.taker,
  openMakerFee: fees.maker,
  closeTakerFee: fees.taker,
  closeMakerFee: fees.maker,
});

/**
 * Returns a position for `sourcePositionList`, which the exchange sends in addition to
 * `allPositionList`. In the sandbox, both contain the same positions.
 */
export function sourcePositionRecord(
  futuresAccount: FuturesAccount,
  position: Position,
): JsonObject {
  const { orderSide, positionVolume, openAvgPrice, ...record } = positionRecord(
    futuresAccount,
    position,
  );
  return {
    ...record,
    side: orderSide,
    volume: positionVolume,
    avgPrice: openAvgPrice,
  } as JsonObject;
}

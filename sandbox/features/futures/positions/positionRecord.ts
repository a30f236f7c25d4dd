import type { JsonObject } from '@bufbuild/protobuf';
import { maxDecimal, minDecimal } from '@/lib/decimal';
import { keepRateOf, positionValue, realisedProfit, returnOnMargin } from '@/lib/futures';
import type { Instrument } from '../../../markets/Instrument';
import { contractId } from '../../markets/futuresInfo';
import { availableOf, holdingOf, profitOf, spareMarginOf } from '../account/money';
import { MAX_FEE_RATE, markPriceOf } from '../contracts';
import type { Desk } from '../Desk';
import { contractNames, mannerCodes, shareText, text } from '../orders/orderRecord';
import { isAbove, targetsOf } from '../targets/targets';
import type { Position } from './Position';
import { closableOf } from './positions';
import { liquidationPriceOf, marginRatioOf } from './risk';

/** An open position as the lists and the stream give it. */
export function positionRecord(desk: Desk, position: Position): JsonObject {
  const { contract, contracts, margin, entryPrice, leverage } = position;
  const mark = markPriceOf(contract, desk.now());
  const holding = holdingOf(position);
  const profit = profitOf(desk, position);
  const realised = text(realisedProfit(position));
  return {
    id: position.id,
    ...contractNames(contract),
    ...mannerCodes(position),
    orderSide: position.side === 'long' ? 'BUY' : 'SELL',
    leverageLevel: leverage,
    positionVolume: text(contracts),
    canCloseVolume: text(closableOf(desk, position)),
    closeVolume: text(position.closedContracts),
    openAvgPrice: text(entryPrice),
    indexPrice: text(mark),
    reducePrice: text(liquidationPriceOf(desk, position)),
    openAmount: text(margin),
    holdAmount: text(margin),
    marginRate: shareText(marginRatioOf(desk, position)),
    unRealizedAmount: text(profit),
    openRealizedAmount: text(profit),
    returnRate: shareText(returnOnMargin(profit, margin)),
    positionBalance: text(positionValue(holding, mark)),
    canUseAmount: text(availableOf(desk, contract.quote)),
    canSubMarginAmount: text(position.isCross ? null : spareMarginOf(desk, position)),
    keepRate: text(keepRateOf(holding)),
    maxFeeRate: text(MAX_FEE_RATE),
    closeProfit: text(position.closeProfit),
    tradeFee: text(position.tradeFee),
    capitalFee: text(position.capitalFee),
    settleProfit: '0',
    shareAmount: '0',
    realizedAmount: realised,
    historyRealizedAmount: realised,
    profitRealizedAmount: realised,
    adlLevel: adlLevelOf(Number(returnOnMargin(profit, margin) ?? 0)),
    orderUnitType: 2,
    ...nearestTargets(desk, position),
  };
}

/** The winners with the most leverage come first when somebody's loss must be shared. */
const adlLevelOf = (roi: number) => Math.min(5, Math.max(1, 2 + Math.floor(roi * 4)));

/** The nearest target above the price is called the least one, the nearest below it the most. */
function nearestTargets(desk: Desk, position: Position): JsonObject {
  const targets = targetsOf(desk, position).filter(({ trail }) => !trail);
  const [above, below] = [true, false].map((wanted) =>
    targets
      .filter(({ kind, buys }) => isAbove(kind, buys) === wanted)
      .map(({ trigger }) => trigger),
  );
  return {
    ...(above?.length && { triggerMinPrice: text(above.reduce(minDecimal)) }),
    ...(below?.length && { triggerMaxPrice: text(below.reduce(maxDecimal)) }),
  };
}

/** What the stream tells of the contract of a position. */
export const contractConfig = ({ fees }: Desk, contract: Instrument): JsonObject => ({
  ...contractNames(contract),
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

/** One of the positions behind those that are shown; here they are the same. */
export function sourceRecord(desk: Desk, position: Position): JsonObject {
  const { orderSide, positionVolume, openAvgPrice, ...record } = positionRecord(desk, position);
  return {
    ...record,
    side: orderSide,
    volume: positionVolume,
    avgPrice: openAvgPrice,
  } as JsonObject;
}

import { Decimal, minDecimal } from '@/lib/decimal';
import { closingProfit } from '@/lib/futures';
import { sumOf, ZERO } from '../../../ledger/sumOf';
import { availableOf, bookToBalance, holdingOf } from '../account/money';
import { bonusPartOf, freeBonusOf, payFromBonus } from '../bonus/bonusMoney';
import { averagePrice, cutTo12Decimals, marginAt, multiplierOf, partOf } from '../contracts';
import { type FuturesAccount, newNumericId } from '../FuturesAccount';
import { type FuturesOrder, OrderKind, remainingOf } from '../orders/FuturesOrder';
import { type Position, sideOf } from './Position';

/** Part of an order that was filled at one price. */
export interface Trade {
  readonly order: FuturesOrder;
  readonly contracts: Decimal;
  readonly price: Decimal;
  readonly feeRate: string;
}

/** A `fee` that the user has paid is positive here, unlike in `Position`. */
export interface TradeResult {
  readonly fee: Decimal;
  readonly profit: Decimal;
}

const feeOf = ({ order, contracts, price, feeRate }: Trade) =>
  contracts.times(multiplierOf(order.contract)).times(price).times(feeRate);

/** Smallest rest of a bonus that is kept. Anything smaller is spent as well. */
const MIN_BONUS_REMAINDER = new Decimal('1e-9');

function payableByBonus(futuresAccount: FuturesAccount, requested: Decimal): Decimal {
  const free = cutTo12Decimals(freeBonusOf(futuresAccount));
  return free.minus(requested).lt(MIN_BONUS_REMAINDER) ? free : cutTo12Decimals(requested);
}

/** Opens a position with a filled part of an order, or adds the part to an existing position. */
export function openPart(
  futuresAccount: FuturesAccount,
  trade: Trade,
): TradeResult & { readonly position: Position } {
  const { order, contracts, price } = trade;
  const { contract, leverage, isCross, id, bonusShare } = order;
  const position = findOrCreatePosition(futuresAccount, order);
  const fee = feeOf(trade);
  const isBonusPosition = bonusShare !== null;
  const cost = { contract, isBonusPosition, positionId: position.id, reference: id };
  payFromBonus(futuresAccount, { ...cost, kind: 'tradeFee', amount: fee });
  const available = availableOf(futuresAccount, contract.quote);
  const wholeMargin = marginAt(contract, contracts, price, leverage);
  const byBonus = bonusShare
    ? payableByBonus(futuresAccount, partOf(wholeMargin, bonusShare))
    : ZERO;
  // A trading bonus pays everything, even if the order is filled at a slightly worse price than
  // calculated.
  const neededOwnMargin = bonusShare?.eq(1) ? ZERO : wholeMargin.minus(byBonus);
  // If the free balance can't cover the fee, an isolated position pays it out of its own margin.
  const missing = neededOwnMargin.plus(fee).minus(available);
  const ownMargin =
    isCross || missing.lt(0) || neededOwnMargin.isZero()
      ? neededOwnMargin
      : neededOwnMargin.minus(missing);
  const margin = cutTo12Decimals(ownMargin).plus(byBonus);
  const booked = bookToBalance(futuresAccount, contract.quote, fee.neg(), 'openingFee', id);
  if (position.bonusMargin) position.bonusMargin = position.bonusMargin.plus(byBonus);
  position.contracts = position.contracts.plus(contracts);
  position.entrySum = position.entrySum.plus(contracts.times(price));
  position.entryPrice = averagePrice(position.entrySum, position.contracts);
  position.margin = position.margin.plus(margin);
  position.tradeFee = position.tradeFee.plus(booked);
  return { fee: booked.neg(), profit: ZERO, position };
}

function findOrCreatePosition(futuresAccount: FuturesAccount, order: FuturesOrder): Position {
  const { contract, isCross, isSeparate, leverage, positionId, bonusShare } = order;
  const side = sideOf(order);
  const isBonusPosition = bonusShare !== null;
  const existing = futuresAccount
    .positionsOn(contract, side)
    .find(({ id, bonusMargin }) =>
      positionId ? id === positionId : !isSeparate && (bonusMargin !== null) === isBonusPosition,
    );
  if (existing) return existing;
  const position: Position = {
    id: newNumericId(futuresAccount),
    contract,
    side,
    isCross,
    // Positions that a bonus pays for are kept apart from the user's own.
    isSeparate: isSeparate || isBonusPosition,
    leverage,
    openedAt: futuresAccount.now(),
    contracts: ZERO,
    entryPrice: ZERO,
    entrySum: ZERO,
    margin: ZERO,
    bonusMargin: bonusShare && ZERO,
    closeProfit: ZERO,
    tradeFee: ZERO,
    capitalFee: ZERO,
    closedContracts: ZERO,
    closingSum: ZERO,
    closedAt: null,
  };
  futuresAccount.positions.push(position);
  if (isSeparate) order.positionId = position.id;
  return position;
}

/** Closes a part of a position, or all of it. */
export function closePart(
  futuresAccount: FuturesAccount,
  position: Position,
  trade: Trade,
): TradeResult {
  const { order, contracts, price } = trade;
  const { contract } = position;
  const isWhole = contracts.gte(position.contracts);
  const margin = isWhole
    ? position.margin
    : cutTo12Decimals(position.margin.times(contracts).div(position.contracts));
  const quantity = contracts.times(multiplierOf(contract));
  const grossProfit =
    closingProfit({ ...holdingOf(position), margin }, quantity, price, !position.isCross) ?? ZERO;
  const { bonusMargin } = position;
  const closedBonusMargin = bonusMargin && bonusPartOf(bonusMargin, contracts, position.contracts);
  const cost = {
    contract,
    isBonusPosition: bonusMargin !== null,
    positionId: position.id,
    reference: order.id,
  };
  payFromBonus(futuresAccount, {
    ...cost,
    kind: order.kind === OrderKind.liquidation ? 'liquidation' : 'loss',
    amount: grossProfit.neg(),
    max: closedBonusMargin ?? ZERO,
  });
  const profit = bookToBalance(
    futuresAccount,
    contract.quote,
    grossProfit,
    'closeProfit',
    order.id,
  );
  if (bonusMargin && closedBonusMargin) position.bonusMargin = bonusMargin.minus(closedBonusMargin);
  position.contracts = position.contracts.minus(contracts);
  position.entrySum = position.contracts.times(position.entryPrice);
  position.margin = position.margin.minus(margin);
  payFromBonus(futuresAccount, { ...cost, kind: 'tradeFee', amount: feeOf(trade) });
  const fee = bookToBalance(
    futuresAccount,
    contract.quote,
    feeOf(trade).neg(),
    'closingFee',
    order.id,
  );
  position.closeProfit = position.closeProfit.plus(profit);
  position.tradeFee = position.tradeFee.plus(fee);
  recordClosing(futuresAccount, position, trade);
  return { fee: fee.neg(), profit };
}

function recordClosing(
  futuresAccount: FuturesAccount,
  position: Position,
  { contracts, price }: Trade,
) {
  position.closingSum = position.closingSum.plus(contracts.times(price));
  position.closedContracts = position.closedContracts.plus(contracts);
  position.closedAt = futuresAccount.now();
  if (!position.contracts.isZero()) return;
  futuresAccount.positions = futuresAccount.positions.filter(
    (openPosition) => openPosition !== position,
  );
  futuresAccount.closedPositions.push(position);
}

/**
 * Returns the positions that a closing order applies to. Separate positions are closed only by ID.
 */
export const positionsClosedBy = (
  futuresAccount: FuturesAccount,
  order: Pick<FuturesOrder, 'contract' | 'opens' | 'buys' | 'positionId'>,
): Position[] =>
  futuresAccount
    .positionsOn(order.contract, sideOf(order))
    .filter(({ id, isSeparate }) => (order.positionId ? id === order.positionId : !isSeparate));

/** Returns how many contracts of a position are covered by open closing orders. */
export const reservedForClosing = (futuresAccount: FuturesAccount, position: Position): Decimal =>
  sumOf(
    futuresAccount
      .openOrders()
      .filter(
        (order) => !order.opens && positionsClosedBy(futuresAccount, order).includes(position),
      ),
    remainingOf,
  );

/** Returns how many contracts of a position aren't covered by open closing orders yet. */
export const closableOf = (futuresAccount: FuturesAccount, position: Position): Decimal =>
  position.contracts.minus(
    minDecimal(position.contracts, reservedForClosing(futuresAccount, position)),
  );

import { Decimal, minDecimal } from '@/lib/decimal';
import { closingProfit } from '@/lib/futures';
import { sumOf, ZERO } from '../../../ledger/sumOf';
import { availableOf, bookToBalance, holdingOf } from '../account/money';
import { freeBonusOf, partPaidByBonus, payFromBonus } from '../bonus/bonusMoney';
import { averagePrice, cutTo12Decimals, marginAt, multiplierOf, partOf } from '../contracts';
import { type Desk, newNumber } from '../Desk';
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
export interface Result {
  readonly fee: Decimal;
  readonly profit: Decimal;
}

const feeOf = ({ order, contracts, price, feeRate }: Trade) =>
  contracts.times(multiplierOf(order.contract)).times(price).times(feeRate);

/** Smallest rest of a bonus that is kept. Anything smaller is spent as well. */
const CRUMB = new Decimal('1e-9');

function givenByBonus(desk: Desk, wanted: Decimal): Decimal {
  const free = cutTo12Decimals(freeBonusOf(desk));
  return free.minus(wanted).lt(CRUMB) ? free : cutTo12Decimals(wanted);
}

/** Opens a position, or adds to the one that the order belongs to. */
export function openPart(desk: Desk, trade: Trade): Result & { readonly position: Position } {
  const { order, contracts, price } = trade;
  const { contract, leverage, isCross, id, bonusShare } = order;
  const position = positionFor(desk, order);
  const fee = feeOf(trade);
  const isOfBonus = bonusShare !== null;
  const cost = { contract, isOfBonus, positionId: position.id, reference: id };
  payFromBonus(desk, { ...cost, kind: 'tradeFee', amount: fee });
  const available = availableOf(desk, contract.quote);
  const whole = marginAt(contract, contracts, price, leverage);
  const byBonus = bonusShare ? givenByBonus(desk, partOf(whole, bonusShare)) : ZERO;
  // A trading bonus pays everything, even if the order is filled at a slightly worse price than
  // calculated.
  const needed = bonusShare?.eq(1) ? ZERO : whole.minus(byBonus);
  // If the free balance can't cover the fee, an isolated position pays it out of its own margin.
  const missing = needed.plus(fee).minus(available);
  const own = isCross || missing.lt(0) || needed.isZero() ? needed : needed.minus(missing);
  const margin = cutTo12Decimals(own).plus(byBonus);
  const booked = bookToBalance(desk, contract.quote, fee.neg(), 'openingFee', id);
  if (position.byBonus) position.byBonus = position.byBonus.plus(byBonus);
  position.contracts = position.contracts.plus(contracts);
  position.entrySum = position.entrySum.plus(contracts.times(price));
  position.entryPrice = averagePrice(position.entrySum, position.contracts);
  position.margin = position.margin.plus(margin);
  position.tradeFee = position.tradeFee.plus(booked);
  return { fee: booked.neg(), profit: ZERO, position };
}

function positionFor(desk: Desk, order: FuturesOrder): Position {
  const { contract, isCross, isSeparate, leverage, positionId, bonusShare } = order;
  const side = sideOf(order);
  const isOfBonus = bonusShare !== null;
  const known = desk
    .positionsOn(contract, side)
    .find(({ id, byBonus }) =>
      positionId ? id === positionId : !isSeparate && (byBonus !== null) === isOfBonus,
    );
  if (known) return known;
  const position: Position = {
    id: newNumber(desk),
    contract,
    side,
    isCross,
    // Positions that a bonus pays for are kept apart from the user's own.
    isSeparate: isSeparate || isOfBonus,
    leverage,
    openedAt: desk.now(),
    contracts: ZERO,
    entryPrice: ZERO,
    entrySum: ZERO,
    margin: ZERO,
    byBonus: bonusShare && ZERO,
    closeProfit: ZERO,
    tradeFee: ZERO,
    capitalFee: ZERO,
    closedContracts: ZERO,
    closingSum: ZERO,
    closedAt: null,
  };
  desk.positions.push(position);
  if (isSeparate) order.positionId = position.id;
  return position;
}

/** Closes a part of a position, or all of it. */
export function closePart(desk: Desk, position: Position, trade: Trade): Result {
  const { order, contracts, price } = trade;
  const { contract } = position;
  const isWhole = contracts.gte(position.contracts);
  const margin = isWhole
    ? position.margin
    : cutTo12Decimals(position.margin.times(contracts).div(position.contracts));
  const quantity = contracts.times(multiplierOf(contract));
  const gain =
    closingProfit({ ...holdingOf(position), margin }, quantity, price, !position.isCross) ?? ZERO;
  const { byBonus } = position;
  const partByBonus = byBonus && partPaidByBonus(byBonus, contracts, position.contracts);
  const cost = {
    contract,
    isOfBonus: byBonus !== null,
    positionId: position.id,
    reference: order.id,
  };
  payFromBonus(desk, {
    ...cost,
    kind: order.kind === OrderKind.forced ? 'liquidation' : 'loss',
    amount: gain.neg(),
    most: partByBonus ?? ZERO,
  });
  const profit = bookToBalance(desk, contract.quote, gain, 'closeProfit', order.id);
  if (byBonus && partByBonus) position.byBonus = byBonus.minus(partByBonus);
  position.contracts = position.contracts.minus(contracts);
  position.entrySum = position.contracts.times(position.entryPrice);
  position.margin = position.margin.minus(margin);
  payFromBonus(desk, { ...cost, kind: 'tradeFee', amount: feeOf(trade) });
  const fee = bookToBalance(desk, contract.quote, feeOf(trade).neg(), 'closingFee', order.id);
  position.closeProfit = position.closeProfit.plus(profit);
  position.tradeFee = position.tradeFee.plus(fee);
  rememberClosing(desk, position, trade);
  return { fee: fee.neg(), profit };
}

function rememberClosing(desk: Desk, position: Position, { contracts, price }: Trade) {
  position.closingSum = position.closingSum.plus(contracts.times(price));
  position.closedContracts = position.closedContracts.plus(contracts);
  position.closedAt = desk.now();
  if (!position.contracts.isZero()) return;
  desk.positions = desk.positions.filter((one) => one !== position);
  desk.closed.push(position);
}

/**
 * Returns the positions that a closing order applies to. Separate positions are closed only by ID.
 */
export const positionsClosedBy = (
  desk: Desk,
  order: Pick<FuturesOrder, 'contract' | 'opens' | 'buys' | 'positionId'>,
): Position[] =>
  desk
    .positionsOn(order.contract, sideOf(order))
    .filter(({ id, isSeparate }) => (order.positionId ? id === order.positionId : !isSeparate));

/** Returns how many contracts of a position are covered by open closing orders. */
export const reservedForClosing = (desk: Desk, position: Position): Decimal =>
  sumOf(
    desk
      .openOrders()
      .filter((order) => !order.opens && positionsClosedBy(desk, order).includes(position)),
    remainingOf,
  );

/** Returns how many contracts of a position aren't covered by open closing orders yet. */
export const closableOf = (desk: Desk, position: Position): Decimal =>
  position.contracts.minus(minDecimal(position.contracts, reservedForClosing(desk, position)));

/*
 * Turns signed-in requests into changes on a desk: closing positions at market price, and adding
 * or removing isolated margin. Closing first settles which desk and which positions are meant,
 * then clears competing orders and places a market order for each position. Changing margin
 * validates the amount, compares it with a limit and only then writes the new margin. Refusals are
 * thrown before `runAndPushChanges` starts.
 */
import { Decimal, minDecimal } from '@/lib/decimal';
import { badParameter, integerField, textField } from '../../../http/readBody';
import { refusals } from '../../../http/refusals';
import type { SignedInCall } from '../../../http/route';
import { PRICE_TOLERANCE } from '../../../markets/priceTolerance';
import { availableOf, gainsFirst, spareMarginOf } from '../account/money';
import { findRequestedContract } from '../contracts';
import { copyDesksOf, type Desk, deskOf } from '../Desk';
import { runAndPushChanges } from '../deviceUpdates';
import { OrderKind } from '../orders/FuturesOrder';
import { endOrder } from '../orders/matching';
import { closingEntry } from '../orders/newOrder';
import { place } from '../orders/placing';
import { isGiven } from '../orders/readOrder';
import type { Position } from './Position';

/**
 * Closes positions at market price: one position, all positions in a contract or, with an empty
 * body, all positions.
 */
export function closePositions({ exchange, account, body }: SignedInCall) {
  // Both filters are optional and combine: given a contract and an ID, a position has to match
  // both.
  const contract = isGiven(body.contractId) ? findRequestedContract(exchange, body) : null;
  const id = isGiven(body.positionId) ? integerField(body, 'positionId') : null;
  const own = deskOf(exchange, account);
  const holdsIt = ({ positions }: Desk) => positions.some((one) => one.id === id);
  const desk = copyDesksOf(exchange, account).find(holdsIt) ?? own;
  const positions = desk.positions.filter(
    (one) => (!contract || one.contract === contract) && (id === null || one.id === id),
  );
  // This also refuses a request to close everything when the desk holds no positions.
  if (positions.length === 0) throw refusals.noSuchPosition();
  runAndPushChanges(desk, () => {
    for (const position of gainsFirst(desk, positions)) closeAtMarket(desk, position);
  });
}

/** Cancels open orders that would close the position, then closes it at market price. */
export function closeAtMarket(desk: Desk, position: Position) {
  const { contract, side, id } = position;
  // A short position is closed by buying, so only open orders in that direction compete with the
  // market order.
  const buys = side === 'short';
  for (const order of desk.openOrders()) {
    const isItsOwn = !order.positionId || order.positionId === id;
    if (!order.opens && order.contract === contract && order.buys === buys && isItsOwn) {
      endOrder(desk, order);
    }
  }
  return place(desk, closingEntry(position, OrderKind.market, null));
}

/** `{ type: 1, amount: "5" }` adds margin, `{ type: 2, amount: "-5" }` removes it. */
export function changeMargin({ exchange, account, body }: SignedInCall) {
  const desk = deskOf(exchange, account);
  const contract = findRequestedContract(exchange, body);
  const id = integerField(body, 'positionId');
  // Unlike closing, this looks only at the desk from `deskOf`, without searching the copy desks.
  const position = desk.positions.find((one) => one.id === id && one.contract === contract);
  if (!position) throw refusals.noSuchPosition();
  if (position.isCross) throw refusals.onlyIsolatedMargin();
  const text = textField(body, 'amount');
  // Accepts plain decimals only. Forms such as "1e5", "+5" or ".5" are refused before `Decimal`
  // parses them.
  if (!/^-?\d{1,20}(\.\d{1,20})?$/.test(text)) throw badParameter('amount');
  const amount = new Decimal(text);
  // Any type other than 1 counts as a removal, which then needs a negative amount.
  const adds = integerField(body, 'type') === 1;
  if (amount.isZero() || adds !== amount.gt(0)) throw badParameter('amount');
  // The free balance in the contract's quote currency limits adding, and the margin that the
  // position can spare limits removing.
  const most = adds ? availableOf(desk, contract.quote) : spareMarginOf(desk, position);
  if (
    amount
      .abs()
      .times(1 - PRICE_TOLERANCE)
      .gt(most)
  ) {
    throw adds ? refusals.insufficientMargin() : refusals.marginNotSpare();
  }
  const moved = minDecimal(amount.abs(), most);
  runAndPushChanges(desk, () => {
    position.margin = position.margin.plus(adds ? moved : moved.neg());
  });
}

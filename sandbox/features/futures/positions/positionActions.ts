/*
 * Handles the user's requests to close positions at market price and to move margin into or out of
 * an isolated position. A close request is narrowed to a list of positions in one account, and
 * each of them goes through the same steps: matching closing orders are ended, then a market order
 * is placed. A margin request has to pass its checks before the position is touched. Both make
 * their changes inside `runAndPushChanges`.
 */
import { Decimal, minDecimal } from '@/lib/decimal';
import { badParameter, integerField, textField } from '../../../http/readBody';
import { refusals } from '../../../http/refusals';
import type { SignedInCall } from '../../../http/route';
import { PRICE_TOLERANCE } from '../../../markets/priceTolerance';
import { availableOf, sortByProfit, spareMarginOf } from '../account/money';
import { findRequestedContract } from '../contracts';
import { runAndPushChanges } from '../deviceUpdates';
import { copyFuturesAccountsOf, type FuturesAccount, futuresAccountOf } from '../FuturesAccount';
import { closingOrderEntry } from '../orders/addOrder';
import { OrderKind } from '../orders/FuturesOrder';
import { endOrder } from '../orders/matchingEngine';
import { placeOrder } from '../orders/placeOrder';
import { hasValue } from '../orders/readOrder';
import type { Position } from './Position';

/**
 * Closes positions at market price: one position, all positions in a contract or, with an empty
 * body, all positions.
 */
export function closePositions({ exchange, account, body }: SignedInCall) {
  const contract = hasValue(body.contractId) ? findRequestedContract(exchange, body) : null;
  const id = hasValue(body.positionId) ? integerField(body, 'positionId') : null;
  const ownAccount = futuresAccountOf(exchange, account);
  const hasPosition = ({ positions }: FuturesAccount) =>
    positions.some((position) => position.id === id);
  // A position ID may belong to a copy account, so those are searched first. Without an ID nothing
  // matches, and the user's own account is used.
  const futuresAccount = copyFuturesAccountsOf(exchange, account).find(hasPosition) ?? ownAccount;
  const positions = futuresAccount.positions.filter(
    (position) =>
      (!contract || position.contract === contract) && (id === null || position.id === id),
  );
  if (positions.length === 0) throw refusals.noSuchPosition();
  runAndPushChanges(futuresAccount, () => {
    // `positions` is a filtered copy, so the loop isn't disturbed when a closed position leaves
    // the account's own list.
    for (const position of sortByProfit(futuresAccount, positions))
      closeAtMarket(futuresAccount, position);
  });
}

/** Cancels open orders that would close the position, then closes it at market price. */
export function closeAtMarket(futuresAccount: FuturesAccount, position: Position) {
  const { contract, side, id } = position;
  const buys = side === 'short';
  // Open closing orders reserve contracts in `closableOf`, so they are ended before the market
  // order is placed.
  for (const order of futuresAccount.openOrders()) {
    const closesThisPosition = !order.positionId || order.positionId === id;
    if (!order.opens && order.contract === contract && order.buys === buys && closesThisPosition) {
      endOrder(futuresAccount, order);
    }
  }
  return placeOrder(futuresAccount, closingOrderEntry(position, OrderKind.market, null));
}

/** `{ type: 1, amount: "5" }` adds margin, `{ type: 2, amount: "-5" }` removes it. */
export function changeMargin({ exchange, account, body }: SignedInCall) {
  const futuresAccount = futuresAccountOf(exchange, account);
  const contract = findRequestedContract(exchange, body);
  const id = integerField(body, 'positionId');
  const position = futuresAccount.positions.find(
    (candidate) => candidate.id === id && candidate.contract === contract,
  );
  if (!position) throw refusals.noSuchPosition();
  if (position.isCross) throw refusals.onlyIsolatedMargin();
  const text = textField(body, 'amount');
  if (!/^-?\d{1,20}(\.\d{1,20})?$/.test(text)) throw badParameter('amount');
  const amount = new Decimal(text);
  const adds = integerField(body, 'type') === 1;
  // Zero needs its own check: with type 2, `adds` and `amount.gt(0)` would both be false and
  // agree. Type 1 with -5 fails because the sign contradicts the type.
  if (amount.isZero() || adds !== amount.gt(0)) throw badParameter('amount');
  const max = adds
    ? availableOf(futuresAccount, contract.quote)
    : spareMarginOf(futuresAccount, position);
  if (
    amount
      .abs()
      .times(1 - PRICE_TOLERANCE)
      .gt(max)
  ) {
    throw adds ? refusals.insufficientMargin() : refusals.marginNotRemovable();
  }
  // An amount that only the tolerance let through is cut to the limit: with 310 removable, a
  // request for 311 moves 310.
  const moved = minDecimal(amount.abs(), max);
  runAndPushChanges(futuresAccount, () => {
    position.margin = position.margin.plus(adds ? moved : moved.neg());
  });
}

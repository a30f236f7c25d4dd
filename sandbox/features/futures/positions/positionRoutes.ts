import { Decimal, minDecimal } from '@/lib/decimal';
import { badParameter, integerField, textField } from '../../../http/readBody';
import { refusals } from '../../../http/refusals';
import type { SignedInCall } from '../../../http/route';
import { SLIP } from '../../../markets/slip';
import { availableOf, gainsFirst, spareMarginOf } from '../account/money';
import { contractIn } from '../contracts';
import { type Desk, deskOf, desksBeside } from '../Desk';
import { OrderKind } from '../orders/FuturesOrder';
import { finish } from '../orders/matching';
import { closingEntry } from '../orders/newOrder';
import { place } from '../orders/placing';
import { isGiven } from '../orders/readOrder';
import { withNews } from '../telling';
import type { Position } from './Position';

/** At market: one position, all of a contract, or with an empty body all there are. */
export function closePositions({ exchange, account, body }: SignedInCall) {
  const contract = isGiven(body.contractId) ? contractIn(exchange, body) : null;
  const id = isGiven(body.positionId) ? integerField(body, 'positionId') : null;
  const own = deskOf(exchange, account);
  const holdsIt = ({ positions }: Desk) => positions.some((one) => one.id === id);
  const desk = desksBeside(exchange, account).find(holdsIt) ?? own;
  const positions = desk.positions.filter(
    (one) => (!contract || one.contract === contract) && (id === null || one.id === id),
  );
  if (positions.length === 0) throw refusals.noSuchPosition();
  withNews(desk, () => {
    for (const position of gainsFirst(desk, positions)) closeAtMarket(desk, position);
  });
}

/** What waits to close a position makes way for closing it now. */
export function closeAtMarket(desk: Desk, position: Position) {
  const { contract, side, id } = position;
  const buys = side === 'short';
  for (const order of desk.openOrders()) {
    const isItsOwn = !order.positionId || order.positionId === id;
    if (!order.opens && order.contract === contract && order.buys === buys && isItsOwn) {
      finish(desk, order);
    }
  }
  return place(desk, closingEntry(position, OrderKind.market, null));
}

/** `{ type: 1, amount: "5" }` adds margin, `{ type: 2, amount: "-5" }` takes it out. */
export function changeMargin({ exchange, account, body }: SignedInCall) {
  const desk = deskOf(exchange, account);
  const contract = contractIn(exchange, body);
  const id = integerField(body, 'positionId');
  const position = desk.positions.find((one) => one.id === id && one.contract === contract);
  if (!position) throw refusals.noSuchPosition();
  if (position.isCross) throw refusals.onlyIsolatedMargin();
  const text = textField(body, 'amount');
  if (!/^-?\d{1,20}(\.\d{1,20})?$/.test(text)) throw badParameter('amount');
  const amount = new Decimal(text);
  const adds = integerField(body, 'type') === 1;
  if (amount.isZero() || adds !== amount.gt(0)) throw badParameter('amount');
  const most = adds ? availableOf(desk, contract.quote) : spareMarginOf(desk, position);
  if (
    amount
      .abs()
      .times(1 - SLIP)
      .gt(most)
  ) {
    throw adds ? refusals.insufficientMargin() : refusals.marginNotSpare();
  }
  const moved = minDecimal(amount.abs(), most);
  withNews(desk, () => {
    position.margin = position.margin.plus(adds ? moved : moved.neg());
  });
}

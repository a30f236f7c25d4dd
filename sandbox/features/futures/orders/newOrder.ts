import type { Decimal } from '@/lib/decimal';
import { ZERO } from '../../../ledger/sumOf';
import type { Instrument } from '../../../markets/Instrument';
import { type Desk, newOrderId } from '../Desk';
import type { Manner, Position } from '../positions/Position';
import type { AttachedTargets, FuturesOrder, OrderKind } from './FuturesOrder';

/** An order as it is asked for. */
export interface OrderEntry extends Manner {
  readonly contract: Instrument;
  readonly opens: boolean;
  readonly buys: boolean;
  readonly kind: OrderKind;
  /** Null for the market's price. */
  readonly price: Decimal | null;
  /** Contracts; the value of an opening order at market. */
  readonly volume: Decimal;
  readonly leverage: number;
  /** Lets the user's bonus pay its part of what is opened. */
  readonly usesBonus?: boolean;
  readonly positionId: number | null;
  readonly targets: AttachedTargets | null;
}

/** Puts an order on the desk; nothing has been traded yet. */
export function newOrder(
  desk: Desk,
  entry: OrderEntry,
  contracts: Decimal,
  bonusShare: Decimal | null = null,
): FuturesOrder {
  const order: FuturesOrder = {
    id: newOrderId(desk),
    contract: entry.contract,
    opens: entry.opens,
    buys: entry.buys,
    kind: entry.kind,
    price: entry.price,
    contracts,
    value: entry.opens && !entry.price ? entry.volume : null,
    leverage: entry.leverage,
    fees: desk.fees,
    isCross: entry.isCross,
    isSeparate: entry.isSeparate,
    bonusShare,
    positionId: entry.positionId,
    targets: entry.targets,
    time: desk.now(),
    changedAt: desk.now(),
    filled: ZERO,
    money: ZERO,
    fee: ZERO,
    profit: ZERO,
    isOpen: true,
  };
  desk.orders.push(order);
  return order;
}

/** What closes all of a position. */
export const closingEntry = (
  { contract, side, contracts, leverage, isCross, isSeparate, id }: Position,
  kind: OrderKind,
  price: Decimal | null,
): OrderEntry => ({
  contract,
  opens: false,
  buys: side === 'short',
  kind,
  price,
  volume: contracts,
  leverage,
  isCross,
  isSeparate,
  positionId: id,
  targets: null,
});

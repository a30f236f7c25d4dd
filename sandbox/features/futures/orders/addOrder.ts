import type { Decimal } from '@/lib/decimal';
import { ZERO } from '../../../ledger/sumOf';
import type { Instrument } from '../../../markets/Instrument';
import { type FuturesAccount, newOrderId } from '../FuturesAccount';
import type { Position, PositionSettings } from '../positions/Position';
import type { AttachedTargets, FuturesOrder, OrderKind } from './FuturesOrder';

/** Data from which an order is created. */
export interface OrderEntry extends PositionSettings {
  readonly contract: Instrument;
  readonly opens: boolean;
  readonly buys: boolean;
  readonly kind: OrderKind;
  /** Null for market orders. */
  readonly price: Decimal | null;
  /** Number of contracts, or a value in the quote coin for opening market orders. */
  readonly volume: Decimal;
  readonly leverage: number;
  /** Whether the user's bonus pays its part of the margin. */
  readonly usesBonus?: boolean;
  readonly positionId: number | null;
  readonly targets: AttachedTargets | null;
}

/** Adds an order to the futures account, without filling it. */
export function addOrder(
  futuresAccount: FuturesAccount,
  entry: OrderEntry,
  contracts: Decimal,
  bonusShare: Decimal | null = null,
): FuturesOrder {
  const order: FuturesOrder = {
    id: newOrderId(futuresAccount),
    contract: entry.contract,
    opens: entry.opens,
    buys: entry.buys,
    kind: entry.kind,
    price: entry.price,
    contracts,
    value: entry.opens && !entry.price ? entry.volume : null,
    leverage: entry.leverage,
    fees: futuresAccount.fees,
    isCross: entry.isCross,
    isSeparate: entry.isSeparate,
    bonusShare,
    positionId: entry.positionId,
    targets: entry.targets,
    time: futuresAccount.now(),
    changedAt: futuresAccount.now(),
    filled: ZERO,
    filledValue: ZERO,
    fee: ZERO,
    profit: ZERO,
    isOpen: true,
  };
  futuresAccount.orders.push(order);
  return order;
}

/** Returns the data for an order that closes the whole position. */
export const closingOrderEntry = (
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

import type { Side } from '@/lib/futures';
import type { Instrument } from '../../markets/Instrument';
import type { Desk } from './Desk';
import type { Position } from './positions/Position';
import { closableOf } from './positions/positions';
import { pushOrders, pushPositions } from './pushes';
import { targetsOf } from './targets/targets';

const SIDES: readonly Side[] = ['long', 'short'];

/** Returns a text that differs whenever the app has to be notified of a change in the position. */
const trace = (desk: Desk, position: Position) =>
  [
    position.contracts,
    position.margin,
    position.leverage,
    position.capitalFee,
    closableOf(desk, position),
    ...targetsOf(desk, position).map(({ id }) => id),
  ].join(' ');

/** Runs `change`, then sends the changed orders and positions to the user's devices. */
export function runAndPushChanges<Result>(desk: Desk, change: () => Result): Result {
  const before = new Map(desk.positions.map((position) => [position, trace(desk, position)]));
  const counts = ordersTrace(desk);
  try {
    return change();
  } finally {
    if (ordersTrace(desk) !== counts) pushOrders(desk);
    const all = new Set([...before.keys(), ...desk.positions]);
    const changed = [...all].filter(
      (position) =>
        !desk.positions.includes(position) || before.get(position) !== trace(desk, position),
    );
    for (const contract of new Set(changed.map((position) => position.contract))) {
      pushPositions(desk, contract, endedSides(desk, contract, changed));
    }
  }
}

const endedSides = (desk: Desk, contract: Instrument, changed: readonly Position[]) =>
  SIDES.filter(
    (side) =>
      desk.positionsOn(contract, side).length === 0 &&
      changed.some((one) => one.contract === contract && one.side === side),
  );

/**
 * Includes the number of all orders, so that an order that ends as soon as it is placed is
 * reported, too.
 */
const ordersTrace = (desk: Desk) =>
  [
    desk.orders.length,
    ...desk
      .openOrders()
      .map(({ id, filled, price, contracts, targets }) => [
        id,
        filled,
        price,
        contracts,
        JSON.stringify(targets),
      ]),
    ...desk.waitingTriggers().map(({ id, trigger, price, volume }) => [id, trigger, price, volume]),
  ].join(' ');

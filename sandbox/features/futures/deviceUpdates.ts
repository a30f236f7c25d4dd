import type { Side } from '@/lib/futures';
import type { Instrument } from '../../markets/Instrument';
import type { FuturesAccount } from './FuturesAccount';
import type { Position } from './positions/Position';
import { closableOf } from './positions/positions';
import { pushOrders, pushPositions } from './pushes';
import { targetsOf } from './targets/targets';

const SIDES: readonly Side[] = ['long', 'short'];

/** Returns a text that differs whenever the app has to be notified of a change in the position. */
const stateKeyOf = (futuresAccount: FuturesAccount, position: Position) =>
  [
    position.contracts,
    position.margin,
    position.leverage,
    position.capitalFee,
    closableOf(futuresAccount, position),
    ...targetsOf(futuresAccount, position).map(({ id }) => id),
  ].join(' ');

/** Runs `change`, then sends the changed orders and positions to the user's devices. */
export function runAndPushChanges<Result>(
  futuresAccount: FuturesAccount,
  change: () => Result,
): Result {
  const positionsBefore = new Map(
    futuresAccount.positions.map((position) => [position, stateKeyOf(futuresAccount, position)]),
  );
  const ordersBefore = ordersKeyOf(futuresAccount);
  try {
    return change();
  } finally {
    if (ordersKeyOf(futuresAccount) !== ordersBefore) pushOrders(futuresAccount);
    const all = new Set([...positionsBefore.keys(), ...futuresAccount.positions]);
    const changedPositions = [...all].filter(
      (position) =>
        !futuresAccount.positions.includes(position) ||
        positionsBefore.get(position) !== stateKeyOf(futuresAccount, position),
    );
    for (const contract of new Set(changedPositions.map((position) => position.contract))) {
      pushPositions(
        futuresAccount,
        contract,
        emptiedSides(futuresAccount, contract, changedPositions),
      );
    }
  }
}

const emptiedSides = (
  futuresAccount: FuturesAccount,
  contract: Instrument,
  changedPositions: readonly Position[],
) =>
  SIDES.filter(
    (side) =>
      futuresAccount.positionsOn(contract, side).length === 0 &&
      changedPositions.some((position) => position.contract === contract && position.side === side),
  );

/**
 * Includes the number of all orders, so that an order that ends as soon as it is placed is
 * reported, too.
 */
const ordersKeyOf = (futuresAccount: FuturesAccount) =>
  [
    futuresAccount.orders.length,
    ...futuresAccount
      .openOrders()
      .map(({ id, filled, price, contracts, targets }) => [
        id,
        filled,
        price,
        contracts,
        JSON.stringify(targets),
      ]),
    ...futuresAccount
      .waitingTriggers()
      .map(({ id, triggerPrice, price, volume }) => [id, triggerPrice, price, volume]),
  ].join(' ');

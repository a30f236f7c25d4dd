import { Decimal, minDecimal } from '@/lib/decimal';
import { ceilingAt, contractsOfValue, roomToOpen } from '@/lib/futures';
import { refusals } from '../../http/refusals';
import type { Instrument } from '../../markets/Instrument';
import { ceilingsOf, lastPriceOf, multiplierOf } from './contracts';
import type { Desk } from './Desk';
import { type FuturesOrder, remainingOf } from './FuturesOrder';
import { trade } from './matching';
import { availableOf, marginAt, sumOf } from './money';
import { newOrder, type OrderEntry } from './newOrder';
import { opposite, sideOf } from './Position';
import { closableOf } from './positions';

const ZERO = new Decimal(0);

export function place(desk: Desk, entry: OrderEntry): FuturesOrder {
  const { opens, volume } = entry;
  const contracts = opens ? openingContracts(desk, entry) : volume;
  if (contracts.lt(1)) throw refusals.lessThanOneContract();
  if (!opens && contracts.gt(closableFor(desk, entry))) throw refusals.nothingToClose();
  const order = newOrder(desk, entry, contracts);
  trade(desk, order);
  return order;
}

/** How many contracts are opened; refuses what isn't paid for or more than is allowed. */
function openingContracts(desk: Desk, entry: OrderEntry): Decimal {
  const { contract, leverage, volume } = entry;
  const price = entry.price ?? lastPriceOf(contract, desk.now());
  const available = availableOf(desk, contract.quote);
  const isPaid = (contracts: Decimal) =>
    marginAt(contract, newPart(desk, entry, contracts), price, leverage).lte(available);
  let contracts = volume;
  if (!entry.price) {
    contracts = contractsOfValue(volume, multiplierOf(contract), price) ?? ZERO;
    // The price may have gone a tick further since the user has taken all that he has.
    if (!isPaid(contracts)) contracts = contracts.minus(1);
  }
  if (contracts.lt(1)) throw refusals.lessThanOneContract();
  if (!isPaid(contracts)) throw refusals.insufficientMargin();
  checkRoom(desk, entry, contracts);
  return contracts;
}

/** In one-way mode an order against the position opens only with what is beyond it. */
function newPart(desk: Desk, entry: OrderEntry, contracts: Decimal): Decimal {
  if (!desk.isOneWay) return contracts;
  const held = heldOn(desk, entry.contract, opposite(sideOf(entry)));
  return contracts.minus(minDecimal(contracts, held));
}

const heldOn = (desk: Desk, contract: Instrument, side: 'long' | 'short') =>
  sumOf(desk.positionsOn(contract, side), (position) => position.contracts);

function checkRoom(desk: Desk, entry: OrderEntry, contracts: Decimal) {
  const { contract, leverage } = entry;
  const side = sideOf(entry);
  const coins = (count: Decimal) => count.times(multiplierOf(contract));
  const resting = desk.openOrders().filter((order) => order.opens && order.contract === contract);
  const room = roomToOpen({
    ceiling: ceilingAt(ceilingsOf(contract), leverage),
    thisSide: coins(heldOn(desk, contract, side)),
    otherSide: coins(heldOn(desk, contract, opposite(side))),
    restingOrders: coins(sumOf(resting, remainingOf)),
  });
  if (room && coins(contracts).gt(room)) throw refusals.positionTooLarge();
}

export const closableFor = (
  desk: Desk,
  entry: Pick<OrderEntry, 'contract' | 'opens' | 'buys' | 'positionId'>,
) =>
  sumOf(
    desk
      .positionsOn(entry.contract, sideOf(entry))
      .filter(({ id }) => !entry.positionId || id === entry.positionId),
    (position) => closableOf(desk, position),
  );

import { Decimal, minDecimal } from '@/lib/decimal';
import { contractsOfValue, maxPositionAt, roomToOpen } from '@/lib/futures';
import { refusals } from '../../../http/refusals';
import { sumOf, ZERO } from '../../../ledger/sumOf';
import type { Instrument } from '../../../markets/Instrument';
import { PRICE_TOLERANCE } from '../../../markets/priceTolerance';
import { availableOf } from '../account/money';
import { bonusMarginPart, bonusShareOf, recordBonusLock } from '../bonus/bonusMoney';
import { lastPriceOf, marginAt, maxCoinsByLeverage, multiplierOf } from '../contracts';
import type { Desk } from '../Desk';
import { opposite, sideOf } from '../positions/Position';
import { closableOf, positionsClosedBy } from '../positions/positions';
import { type FuturesOrder, remainingOf } from './FuturesOrder';
import { trade } from './matching';
import { newOrder, type OrderEntry } from './newOrder';

export function place(desk: Desk, entry: OrderEntry): FuturesOrder {
  const { opens, volume } = entry;
  const contracts = opens ? openingContracts(desk, entry) : volume;
  if (contracts.lt(1)) throw refusals.lessThanOneContract();
  if (!opens && contracts.gt(closableFor(desk, entry))) throw refusals.nothingToClose();
  const { contract, leverage } = entry;
  const bonusShare =
    opens && entry.usesBonus
      ? bonusShareOf(
          desk,
          contract,
          leverage,
          marginAt(contract, newPart(desk, entry, contracts), priceOf(desk, entry), leverage),
        )
      : null;
  const order = newOrder(desk, entry, contracts, bonusShare);
  recordBonusLock(desk, order, 'ORDER_LOCK');
  trade(desk, order);
  return order;
}

const priceOf = (desk: Desk, { price, contract }: OrderEntry) =>
  price ?? lastPriceOf(contract, desk.now());

/**
 * Returns how many contracts to open. Throws if the margin isn't available or the position would
 * become too large.
 */
function openingContracts(desk: Desk, entry: OrderEntry): Decimal {
  const { contract, leverage, volume } = entry;
  const price = priceOf(desk, entry);
  const available = availableOf(desk, contract.quote);
  const isPaid = (contracts: Decimal) => {
    const margin = marginAt(contract, newPart(desk, entry, contracts), price, leverage);
    const byBonus = entry.usesBonus ? bonusMarginPart(desk, contract, leverage, margin) : ZERO;
    return byBonus !== null && margin.minus(byBonus).lte(available);
  };
  let contracts = volume;
  if (!entry.price) {
    const wanted = contractsOfValue(volume, multiplierOf(contract), price) ?? ZERO;
    // Prices and profits may have moved since the user chose to spend the whole balance. Open
    // slightly less instead of refusing the order.
    const less = wanted.times(1 - PRICE_TOLERANCE).toDecimalPlaces(0, Decimal.ROUND_DOWN);
    contracts = [wanted, wanted.minus(1), less].find(isPaid) ?? wanted;
  }
  if (contracts.lt(1)) throw refusals.lessThanOneContract();
  if (!isPaid(contracts)) throw refusals.insufficientMargin();
  checkPositionLimit(desk, entry, contracts);
  return contracts;
}

/**
 * Returns how many of the contracts open a position. In one-way mode, an order first closes the
 * position on the opposite side.
 */
function newPart(desk: Desk, entry: OrderEntry, contracts: Decimal): Decimal {
  if (!desk.isOneWay) return contracts;
  const held = heldOn(desk, entry.contract, opposite(sideOf(entry)));
  return contracts.minus(minDecimal(contracts, held));
}

const heldOn = (desk: Desk, contract: Instrument, side: 'long' | 'short') =>
  sumOf(desk.positionsOn(contract, side), (position) => position.contracts);

export function checkPositionLimit(
  desk: Desk,
  entry: Pick<OrderEntry, 'contract' | 'leverage' | 'opens' | 'buys'>,
  contracts: Decimal,
) {
  const { contract, leverage } = entry;
  const side = sideOf(entry);
  const coins = (count: Decimal) => count.times(multiplierOf(contract));
  const resting = desk.openOrders().filter((order) => order.opens && order.contract === contract);
  const room = roomToOpen({
    ceiling: maxPositionAt(maxCoinsByLeverage(contract), leverage),
    thisSide: coins(heldOn(desk, contract, side)),
    otherSide: coins(heldOn(desk, contract, opposite(side))),
    restingOrders: coins(sumOf(resting, remainingOf)),
  });
  if (room && coins(contracts).gt(room)) throw refusals.positionTooLarge();
}

export const closableFor = (
  desk: Desk,
  entry: Pick<OrderEntry, 'contract' | 'opens' | 'buys' | 'positionId'>,
) => sumOf(positionsClosedBy(desk, entry), (position) => closableOf(desk, position));

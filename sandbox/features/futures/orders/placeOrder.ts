/*
 * Checks a requested order, settles its size and hands it to the matching engine. An opening order
 * is sized by the available margin and the position limit, a closing order by what its positions
 * still have free to close. Checks throw a refusal before the order is added, so a refused request
 * changes nothing. After that come the bonus lock and the filling, in this order.
 */
import { Decimal, minDecimal } from '@/lib/decimal';
import { contractsOfValue, maxPositionAt, roomToOpen } from '@/lib/futures';
import { refusals } from '../../../http/refusals';
import { sumOf, ZERO } from '../../../ledger/sumOf';
import type { Instrument } from '../../../markets/Instrument';
import { PRICE_TOLERANCE } from '../../../markets/priceTolerance';
import { availableOf } from '../account/money';
import { bonusMarginPart, bonusShareOf, recordBonusLock } from '../bonus/bonusMoney';
import { lastPriceOf, marginAt, maxCoinsByLeverage, multiplierOf } from '../contracts';
import type { FuturesAccount } from '../FuturesAccount';
import { opposite, sideOf } from '../positions/Position';
import { closableOf, positionsClosedBy } from '../positions/positions';
import { addOrder, type OrderEntry } from './addOrder';
import { type FuturesOrder, remainingOf } from './FuturesOrder';
import { fillFromOrderBook } from './matchingEngine';

export function placeOrder(futuresAccount: FuturesAccount, entry: OrderEntry): FuturesOrder {
  const { opens, volume } = entry;
  // A closing order already gives its volume in contracts, whereas an opening market order gives a
  // value that must be converted first.
  const contracts = opens ? findAffordableSize(futuresAccount, entry) : volume;
  if (contracts.lt(1)) throw refusals.lessThanOneContract();
  if (!opens && contracts.gt(closableByOrder(futuresAccount, entry)))
    throw refusals.nothingToClose();
  const { contract, leverage } = entry;
  // Based on the margin of the contracts that really open a position; those that close an opposite
  // one need none. Stays null for closing orders and when no bonus is used.
  const bonusShare =
    opens && entry.usesBonus
      ? bonusShareOf(
          futuresAccount,
          contract,
          leverage,
          marginAt(
            contract,
            contractsThatOpen(futuresAccount, entry, contracts),
            priceOf(futuresAccount, entry),
            leverage,
          ),
        )
      : null;
  const order = addOrder(futuresAccount, entry, contracts, bonusShare);
  // Must come before the filling, which may end the order at once and record the matching
  // ORDER_UNLOCK.
  recordBonusLock(futuresAccount, order, 'ORDER_LOCK');
  fillFromOrderBook(futuresAccount, order);
  // The order may already be filled or cancelled by now, so callers can't assume that it is open.
  return order;
}

const priceOf = (futuresAccount: FuturesAccount, { price, contract }: OrderEntry) =>
  price ?? lastPriceOf(contract, futuresAccount.now());

/**
 * Returns how many contracts to open. Throws if the margin isn't available or the position would
 * become too large.
 */
function findAffordableSize(futuresAccount: FuturesAccount, entry: OrderEntry): Decimal {
  const { contract, leverage, volume } = entry;
  const price = priceOf(futuresAccount, entry);
  const available = availableOf(futuresAccount, contract.quote);
  // Tests one candidate size. The bonus pays its part of the margin, and the rest must fit into
  // the available balance.
  const isAffordable = (contracts: Decimal) => {
    const margin = marginAt(
      contract,
      contractsThatOpen(futuresAccount, entry, contracts),
      price,
      leverage,
    );
    const byBonus = entry.usesBonus
      ? bonusMarginPart(futuresAccount, contract, leverage, margin)
      : ZERO;
    // A null bonus part makes the size unaffordable, whatever the balance is.
    return byBonus !== null && margin.minus(byBonus).lte(available);
  };
  // With a price, the volume is already in contracts and is never reduced: it is affordable as it
  // stands or refused.
  let contracts = volume;
  if (!entry.price) {
    const requested = contractsOfValue(volume, multiplierOf(contract), price) ?? ZERO;
    // Prices and profits may have moved since the user chose to spend the whole balance. Open
    // slightly less instead of refusing the order.
    const slightlyLess = requested
      .times(1 - PRICE_TOLERANCE)
      .toDecimalPlaces(0, Decimal.ROUND_DOWN);
    // Tries the largest size first. If 10,000 contracts are too many, 9,999 is next, then the size
    // reduced by the price tolerance. If none fits, the requested size is kept so that the margin
    // check below refuses it.
    contracts = [requested, requested.minus(1), slightlyLess].find(isAffordable) ?? requested;
  }
  // Also catches a value that couldn't be converted, which counts as zero contracts.
  if (contracts.lt(1)) throw refusals.lessThanOneContract();
  if (!isAffordable(contracts)) throw refusals.insufficientMargin();
  checkPositionLimit(futuresAccount, entry, contracts);
  return contracts;
}

/**
 * Returns how many of the contracts open a position. In one-way mode, an order first closes the
 * position on the opposite side.
 */
function contractsThatOpen(
  futuresAccount: FuturesAccount,
  entry: OrderEntry,
  contracts: Decimal,
): Decimal {
  if (!futuresAccount.isOneWay) return contracts;
  const oppositeContracts = contractsHeldOn(
    futuresAccount,
    entry.contract,
    opposite(sideOf(entry)),
  );
  // The smaller amount is subtracted, so the result can't be negative. With 4 contracts on the
  // opposite side, an order for 10 opens 6; with 15 there, it opens none.
  return contracts.minus(minDecimal(contracts, oppositeContracts));
}

/**
 * Adds up all positions on the side, since separate positions can exist next to each other.
 */
const contractsHeldOn = (
  futuresAccount: FuturesAccount,
  contract: Instrument,
  side: 'long' | 'short',
) => sumOf(futuresAccount.positionsOn(contract, side), (position) => position.contracts);

/**
 * Throws if the contracts would exceed the largest position allowed at this leverage, given what
 * is already held and ordered.
 */
export function checkPositionLimit(
  futuresAccount: FuturesAccount,
  entry: Pick<OrderEntry, 'contract' | 'leverage' | 'opens' | 'buys'>,
  contracts: Decimal,
) {
  const { contract, leverage } = entry;
  const side = sideOf(entry);
  // The limit is expressed in coins, so every count of contracts is converted before comparing.
  const coins = (count: Decimal) => count.times(multiplierOf(contract));
  // Opening orders on both sides count, each with just its unfilled rest, because the filled part
  // is already in the positions.
  const openingOrders = futuresAccount
    .openOrders()
    .filter((order) => order.opens && order.contract === contract);
  const maxCoins = roomToOpen({
    maxPosition: maxPositionAt(maxCoinsByLeverage(contract), leverage),
    sameSide: coins(contractsHeldOn(futuresAccount, contract, side)),
    oppositeSide: coins(contractsHeldOn(futuresAccount, contract, opposite(side))),
    restingOrders: coins(sumOf(openingOrders, remainingOf)),
  });
  // If roomToOpen gives no maximum, the size isn't limited here.
  if (maxCoins && coins(contracts).gt(maxCoins)) throw refusals.positionTooLarge();
}

/** Returns how many contracts an order can close in addition to those that open orders close. */
export const closableByOrder = (
  futuresAccount: FuturesAccount,
  entry: Pick<OrderEntry, 'contract' | 'opens' | 'buys' | 'positionId'>,
) =>
  sumOf(positionsClosedBy(futuresAccount, entry), (position) =>
    closableOf(futuresAccount, position),
  );

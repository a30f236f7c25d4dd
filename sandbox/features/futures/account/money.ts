import { Decimal, maxDecimal, minDecimal } from '@/lib/decimal';
import {
  accountNormal,
  availableForOpen,
  type CoinAccount,
  type Holding,
  removableMargin,
  type Side,
  unrealisedProfit,
} from '@/lib/futures';
import { totalOf } from '../../../ledger/Ledger';
import type { FuturesMoveKind } from '../../../ledger/MoveKind';
import { sumOf, ZERO } from '../../../ledger/sumOf';
import type { Instrument } from '../../../markets/Instrument';
import { contractId } from '../../markets/futuresInfo';
import { marginAt, markPriceOf, multiplierOf, partOf, termsOf } from '../contracts';
import type { Desk } from '../Desk';
import type { FuturesOrder } from '../orders/FuturesOrder';
import type { TriggerOrder } from '../orders/TriggerOrder';
import type { Position } from '../positions/Position';

/** Returns the part of an amount that no bonus pays. */
const ownPart = (amount: Decimal, { bonusShare }: { readonly bonusShare: Decimal | null }) =>
  bonusShare ? amount.minus(partOf(amount, bonusShare)) : amount;

export function holdingOf(position: Position): Holding {
  const { side, contract, contracts, entryPrice, margin } = position;
  const quantity = contracts.times(multiplierOf(contract));
  return { side, quantity, entryPrice, margin, ...termsOf(contract, quantity.times(entryPrice)) };
}

export const unrealisedProfitOf = (desk: Desk, position: Position): Decimal =>
  unrealisedProfit(holdingOf(position), markPriceOf(position.contract, desk.now())) ?? ZERO;

/**
 * Sorts positions by profit, highest first. If all are closed in this order, the profits are booked
 * before the losses, which can't exceed the balance.
 */
export const gainsFirst = (desk: Desk, positions: readonly Position[]): Position[] =>
  [...positions].sort((one, other) =>
    unrealisedProfitOf(desk, other).cmp(unrealisedProfitOf(desk, one)),
  );

/**
 * Returns the margin that the user can remove from a position. The part that a bonus has paid must
 * stay.
 */
export const spareMarginOf = (desk: Desk, position: Position): Decimal =>
  minDecimal(
    position.margin.minus(position.byBonus ?? 0),
    removableMargin(
      holdingOf(position),
      markPriceOf(position.contract, desk.now()),
      new Decimal(position.leverage),
    ) ?? ZERO,
  );

export const isQuotedIn = (coin: string) => (one: { readonly contract: Instrument }) =>
  one.contract.quote === coin;

const placeOf = ({ account }: Desk, coin: string) =>
  ({ account, wallet: 'futures', coin }) as const;

export const balanceOf = (desk: Desk, coin: string): Decimal =>
  totalOf(desk.exchange.ledger.of(placeOf(desk, coin)));

/**
 * Returns the margin of a trigger order. Without a price, `volume` is a value in the quote coin.
 */
export const triggerOrderMargin = ({
  contract,
  volume,
  price,
  leverage,
}: Pick<TriggerOrder, 'contract' | 'volume' | 'price' | 'leverage'>): Decimal =>
  price ? marginAt(contract, volume, price, leverage) : volume.div(leverage);

/**
 * Returns the margin that open orders and trigger orders reserve. In one-way mode, the part of an
 * order that closes a position needs none.
 */
export function frozenOf(desk: Desk, coin: string): Decimal {
  const toClose = new Map<string, Decimal>();
  const openingPart = ({ contract, buys, ...order }: FuturesOrder) => {
    const remaining = order.contracts.minus(order.filled);
    if (!desk.isOneWay) return remaining;
    const against: Side = buys ? 'short' : 'long';
    const key = `${contractId(contract)} ${against}`;
    const left =
      toClose.get(key) ?? sumOf(desk.positionsOn(contract, against), (one) => one.contracts);
    const closes = minDecimal(left, remaining);
    toClose.set(key, left.minus(closes));
    return remaining.minus(closes);
  };
  const orders = desk.openOrders().filter((order) => order.opens && isQuotedIn(coin)(order));
  const plans = desk.waitingTriggers().filter((plan) => plan.opens && isQuotedIn(coin)(plan));
  const orderMargin = (order: FuturesOrder) =>
    marginAt(order.contract, openingPart(order), order.price ?? ZERO, order.leverage);
  return sumOf(orders, (order) => ownPart(orderMargin(order), order)).plus(
    sumOf(plans, (plan) => ownPart(triggerOrderMargin(plan), plan)),
  );
}

const ownMarginOf = ({ margin, byBonus }: Position) => margin.minus(byBonus ?? ZERO);

export function coinAccountOf(desk: Desk, coin: string): CoinAccount {
  const positions = desk.positions.filter(isQuotedIn(coin));
  const cross = positions.filter((position) => position.isCross);
  const isolated = positions.filter((position) => !position.isCross);
  return {
    walletBalance: balanceOf(desk, coin).minus(desk.setAside(coin)),
    isolatedMargin: sumOf(isolated, ownMarginOf),
    crossMargin: sumOf(cross, ownMarginOf),
    crossProfit: sumOf(cross, (position) => unrealisedProfitOf(desk, position)),
    frozen: frozenOf(desk, coin),
  };
}

export const availableOf = (desk: Desk, coin: string): Decimal =>
  availableForOpen(coinAccountOf(desk, coin));

/** Returns whether losses have used up margin that is reserved for open orders. */
export function isOverdrawn(desk: Desk, coin: string): boolean {
  const account = coinAccountOf(desk, coin);
  return accountNormal(account)
    .plus(minDecimal(account.crossProfit, ZERO))
    .lt(account.crossMargin.plus(account.frozen));
}

/** Books a profit, a loss or a fee. A loss can't exceed the balance. Returns the booked amount. */
export function bookToBalance(
  desk: Desk,
  coin: string,
  amount: Decimal,
  kind: FuturesMoveKind,
  reference: string,
): Decimal {
  const booked = maxDecimal(amount, balanceOf(desk, coin).neg());
  if (booked.isZero()) return ZERO;
  const fee = kind === 'openingFee' || kind === 'closingFee' ? { fee: booked.neg() } : {};
  desk.exchange.ledger.move({
    ...placeOf(desk, coin),
    amount: booked,
    kind,
    reference,
    from: 'free',
    time: desk.now(),
    ...fee,
  });
  return booked;
}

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
import type { FuturesAccount } from '../FuturesAccount';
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

export const unrealisedProfitOf = (futuresAccount: FuturesAccount, position: Position): Decimal =>
  unrealisedProfit(holdingOf(position), markPriceOf(position.contract, futuresAccount.now())) ??
  ZERO;

/**
 * Sorts positions by profit, highest first. If all are closed in this order, the profits are booked
 * before the losses, which can't exceed the balance.
 */
export const sortByProfit = (
  futuresAccount: FuturesAccount,
  positions: readonly Position[],
): Position[] =>
  [...positions].sort((one, other) =>
    unrealisedProfitOf(futuresAccount, other).cmp(unrealisedProfitOf(futuresAccount, one)),
  );

/**
 * Returns the margin that the user can remove from a position. The part that a bonus has paid must
 * stay.
 */
export const spareMarginOf = (futuresAccount: FuturesAccount, position: Position): Decimal =>
  minDecimal(
    position.margin.minus(position.bonusMargin ?? 0),
    removableMargin(
      holdingOf(position),
      markPriceOf(position.contract, futuresAccount.now()),
      new Decimal(position.leverage),
    ) ?? ZERO,
  );

export const isQuotedIn = (coin: string) => (item: { readonly contract: Instrument }) =>
  item.contract.quote === coin;

const walletCoinOf = ({ account }: FuturesAccount, coin: string) =>
  ({ account, wallet: 'futures', coin }) as const;

export const balanceOf = (futuresAccount: FuturesAccount, coin: string): Decimal =>
  totalOf(futuresAccount.exchange.ledger.balanceOf(walletCoinOf(futuresAccount, coin)));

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
export function frozenOf(futuresAccount: FuturesAccount, coin: string): Decimal {
  // Contracts that no order in this calculation closes yet, by contract and side.
  const closableBySide = new Map<string, Decimal>();
  const openingContracts = ({ contract, buys, ...order }: FuturesOrder) => {
    const remaining = order.contracts.minus(order.filled);
    if (!futuresAccount.isOneWay) return remaining;
    const closedSide: Side = buys ? 'short' : 'long';
    const key = `${contractId(contract)} ${closedSide}`;
    const closable =
      closableBySide.get(key) ??
      sumOf(futuresAccount.positionsOn(contract, closedSide), (position) => position.contracts);
    const closes = minDecimal(closable, remaining);
    closableBySide.set(key, closable.minus(closes));
    return remaining.minus(closes);
  };
  const orders = futuresAccount
    .openOrders()
    .filter((order) => order.opens && isQuotedIn(coin)(order));
  const triggerOrders = futuresAccount
    .waitingTriggers()
    .filter((order) => order.opens && isQuotedIn(coin)(order));
  const orderMargin = (order: FuturesOrder) =>
    marginAt(order.contract, openingContracts(order), order.price ?? ZERO, order.leverage);
  return sumOf(orders, (order) => ownPart(orderMargin(order), order)).plus(
    sumOf(triggerOrders, (order) => ownPart(triggerOrderMargin(order), order)),
  );
}

const ownMarginOf = ({ margin, bonusMargin }: Position) => margin.minus(bonusMargin ?? ZERO);

export function coinAccountOf(futuresAccount: FuturesAccount, coin: string): CoinAccount {
  const positions = futuresAccount.positions.filter(isQuotedIn(coin));
  const cross = positions.filter((position) => position.isCross);
  const isolated = positions.filter((position) => !position.isCross);
  return {
    walletBalance: balanceOf(futuresAccount, coin).minus(futuresAccount.owedAmountOf(coin)),
    isolatedMargin: sumOf(isolated, ownMarginOf),
    crossMargin: sumOf(cross, ownMarginOf),
    crossProfit: sumOf(cross, (position) => unrealisedProfitOf(futuresAccount, position)),
    frozen: frozenOf(futuresAccount, coin),
  };
}

export const availableOf = (futuresAccount: FuturesAccount, coin: string): Decimal =>
  availableForOpen(coinAccountOf(futuresAccount, coin));

/** Returns whether losses have used up margin that is reserved for open orders. */
export function isOverdrawn(futuresAccount: FuturesAccount, coin: string): boolean {
  const account = coinAccountOf(futuresAccount, coin);
  return accountNormal(account)
    .plus(minDecimal(account.crossProfit, ZERO))
    .lt(account.crossMargin.plus(account.frozen));
}

/** Books a profit, a loss or a fee. A loss can't exceed the balance. Returns the booked amount. */
export function bookToBalance(
  futuresAccount: FuturesAccount,
  coin: string,
  amount: Decimal,
  kind: FuturesMoveKind,
  reference: string,
): Decimal {
  const booked = maxDecimal(amount, balanceOf(futuresAccount, coin).neg());
  if (booked.isZero()) return ZERO;
  const fee = kind === 'openingFee' || kind === 'closingFee' ? { fee: booked.neg() } : {};
  futuresAccount.exchange.ledger.move({
    ...walletCoinOf(futuresAccount, coin),
    amount: booked,
    kind,
    reference,
    from: 'free',
    time: futuresAccount.now(),
    ...fee,
  });
  return booked;
}

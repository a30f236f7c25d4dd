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

/** The part that no bonus pays. */
const ownPart = (amount: Decimal, { bonusShare }: { readonly bonusShare: Decimal | null }) =>
  bonusShare ? amount.minus(partOf(amount, bonusShare)) : amount;

export function holdingOf(position: Position): Holding {
  const { side, contract, contracts, entryPrice, margin } = position;
  const quantity = contracts.times(multiplierOf(contract));
  return { side, quantity, entryPrice, margin, ...termsOf(contract, quantity.times(entryPrice)) };
}

export const profitOf = (desk: Desk, position: Position): Decimal =>
  unrealisedProfit(holdingOf(position), markPriceOf(position.contract, desk.now())) ?? ZERO;

/** What one side of a hedge loses, the other has earned: it must be there before it is taken. */
export const gainsFirst = (desk: Desk, positions: readonly Position[]): Position[] =>
  [...positions].sort((one, other) => profitOf(desk, other).cmp(profitOf(desk, one)));

/** What a bonus has put in stays there. */
export const spareMarginOf = (desk: Desk, position: Position): Decimal =>
  minDecimal(
    position.margin.minus(position.byBonus ?? 0),
    removableMargin(
      holdingOf(position),
      markPriceOf(position.contract, desk.now()),
      new Decimal(position.leverage),
    ) ?? ZERO,
  );

export const isIn = (coin: string) => (one: { readonly contract: Instrument }) =>
  one.contract.quote === coin;

const placeOf = ({ account }: Desk, coin: string) =>
  ({ account, wallet: 'futures', coin }) as const;

export const balanceOf = (desk: Desk, coin: string): Decimal =>
  totalOf(desk.exchange.ledger.of(placeOf(desk, coin)));

/** At market its volume is a value. */
export const marginOfPlan = ({
  contract,
  volume,
  price,
  leverage,
}: Pick<TriggerOrder, 'contract' | 'volume' | 'price' | 'leverage'>): Decimal =>
  price ? marginAt(contract, volume, price, leverage) : volume.div(leverage);

/** The margin that waiting orders hold. In one-way mode what they close needs none. */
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
  const orders = desk.openOrders().filter((order) => order.opens && isIn(coin)(order));
  const plans = desk.waitingTriggers().filter((plan) => plan.opens && isIn(coin)(plan));
  const orderMargin = (order: FuturesOrder) =>
    marginAt(order.contract, openingPart(order), order.price ?? ZERO, order.leverage);
  return sumOf(orders, (order) => ownPart(orderMargin(order), order)).plus(
    sumOf(plans, (plan) => ownPart(marginOfPlan(plan), plan)),
  );
}

const ownMarginOf = ({ margin, byBonus }: Position) => margin.minus(byBonus ?? ZERO);

export function coinAccountOf(desk: Desk, coin: string): CoinAccount {
  const positions = desk.positions.filter(isIn(coin));
  const cross = positions.filter((position) => position.isCross);
  const isolated = positions.filter((position) => !position.isCross);
  return {
    walletBalance: balanceOf(desk, coin).minus(desk.setAside(coin)),
    isolatedMargin: sumOf(isolated, ownMarginOf),
    crossMargin: sumOf(cross, ownMarginOf),
    crossProfit: sumOf(cross, (position) => profitOf(desk, position)),
    frozen: frozenOf(desk, coin),
  };
}

export const availableOf = (desk: Desk, coin: string): Decimal =>
  availableForOpen(coinAccountOf(desk, coin));

/** Whether losses have used up what the waiting orders had set aside. */
export function isOverdrawn(desk: Desk, coin: string): boolean {
  const account = coinAccountOf(desk, coin);
  return accountNormal(account)
    .plus(minDecimal(account.crossProfit, ZERO))
    .lt(account.crossMargin.plus(account.frozen));
}

/** Books what was earned or lost; nobody can lose more than there is. Answers what was booked. */
export function book(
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

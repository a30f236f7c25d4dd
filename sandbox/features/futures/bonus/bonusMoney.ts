import { type Decimal, maxDecimal } from '@/lib/decimal';
import { splitWithBonus, tradingBonusCovers } from '@/lib/futures';
import { refusals } from '../../../http/refusals';
import { ZERO } from '../../../ledger/sumOf';
import type { Instrument } from '../../../markets/Instrument';
import { cut, marginAt, partOf } from '../contracts';
import type { Desk } from '../Desk';
import { type FuturesOrder, remainingOf } from '../orders/FuturesOrder';
import { type Bonus, bonusesOf, deduct, leftOf, note, sharesCosts } from './Bonus';

export const activeBonusOf = ({ exchange, account }: Desk): Bonus | null =>
  bonusesOf(exchange, account).active;

export const isTradingBonus = (bonus: Bonus | null) => bonus?.kind === 'COUPON_TRADING_BONUS';

/** What a waiting order holds of the bonus. */
const heldBy = (order: FuturesOrder): Decimal =>
  order.bonusShare && order.price
    ? partOf(
        marginAt(order.contract, remainingOf(order), order.price, order.leverage),
        order.bonusShare,
      )
    : ZERO;

/** Bound in positions and orders. */
export const frozenBonusOf = (desk: Desk): Decimal =>
  [
    ...desk.positions.map(({ byBonus }) => byBonus ?? ZERO),
    ...desk.openOrders().map(heldBy),
    activeBonusOf(desk)?.bound ?? ZERO,
  ].reduce((sum, part) => sum.plus(part), ZERO);

export function isBonusOverdrawn(desk: Desk): boolean {
  const bonus = activeBonusOf(desk);
  return bonus !== null && frozenBonusOf(desk).gt(leftOf(bonus));
}

export function freeBonusOf(desk: Desk): Decimal {
  const bonus = activeBonusOf(desk);
  return bonus ? maxDecimal(leftOf(bonus).minus(frozenBonusOf(desk)), ZERO) : ZERO;
}

/** What a bonus pays of a new margin; null where it can't pay its part. */
export function bonusPart(
  desk: Desk,
  contract: Instrument,
  leverage: number,
  margin: Decimal,
): Decimal | null {
  const bonus = activeBonusOf(desk);
  const free = freeBonusOf(desk);
  // Nobody is made to pay alone for what a bonus was to help with.
  if (!bonus) throw refusals.bonusNotAllowed();
  const isAllowed =
    contract.quote === bonus.coin &&
    bonus.contracts.some((one) => one === 'ALL' || one === contract.symbol) &&
    (leverage <= bonus.maxLeverage || !isTradingBonus(bonus));
  if (!isAllowed) throw refusals.bonusNotAllowed();
  const fee = margin.times(leverage).times(desk.fees.taker);
  if (isTradingBonus(bonus)) return tradingBonusCovers(margin, fee, free) ? margin : null;
  return splitWithBonus(margin, sharesCosts(bonus) ? fee : ZERO, bonus.share, free).byBonus;
}

/** The same as a share of the margin; null where nothing is left of the bonus. */
export function bonusShareOf(
  desk: Desk,
  contract: Instrument,
  leverage: number,
  margin: Decimal,
): Decimal | null {
  const part = bonusPart(desk, contract, leverage, margin);
  if (!part) throw refusals.insufficientMargin();
  return part.gt(0) ? part.div(margin) : null;
}

const namesOf = (contract: Instrument) => `E-${contract.coin.name}-${contract.quote}`;

const COSTS = {
  tradeFee: 'TRADE_FEE',
  capitalFee: 'CAPITAL_FEE',
  loss: 'LOSS',
  liquidation: 'LIQUIDATION_LOSS',
} as const;

interface Cost {
  readonly contract: Instrument;
  readonly kind: keyof typeof COSTS;
  readonly amount: Decimal;
  /** The position has been opened with a bonus. */
  readonly isOfBonus: boolean;
  readonly positionId: number | null;
  /** What its part of the margin allows. */
  readonly most?: Decimal;
  readonly reference: string;
}

/**
 * Lets a bonus or a coupon take its part of a cost over. It comes as money of its own, so that the
 * cost can be booked as a whole.
 */
export function takeOverCost(desk: Desk, cost: Cost) {
  const { exchange, account } = desk;
  const { active, coupon } = bonusesOf(exchange, account);
  const { contract, kind, amount, isOfBonus, positionId, reference } = cost;
  if (!amount.gt(0)) return;
  const cause = {
    type: COSTS[kind],
    positionId,
    contractName: namesOf(contract),
    time: desk.now(),
  };
  const isLoss = kind === 'loss' || kind === 'liquidation';
  let paid = ZERO;
  if (isOfBonus && active && (isLoss || sharesCosts(active))) {
    const most = cost.most ?? freeBonusOf(desk);
    paid = deduct(exchange, account, 'active', cut(amount.times(active.share)), cause, most);
  } else if (!isOfBonus && coupon && kind === 'tradeFee') {
    paid = deduct(exchange, account, 'coupon', cut(amount.times(coupon.share)), cause);
  }
  if (!paid.gt(0)) return;
  exchange.ledger.move({
    account,
    wallet: 'futures',
    coin: contract.quote,
    amount: paid,
    reference,
    kind: 'bonus grant',
    time: desk.now(),
  });
}

/** An order that waits binds a part of the bonus, and frees it when it ends. */
export function noteLock(desk: Desk, order: FuturesOrder, type: 'ORDER_LOCK' | 'ORDER_UNLOCK') {
  const amount = heldBy(order);
  if (!amount.gt(0)) return;
  note(desk.exchange, desk.account, 'active', amount, {
    type,
    positionId: null,
    contractName: namesOf(order.contract),
    time: desk.now(),
  });
}

/** What the bonus has put into a part of a position. */
export const shareOfPart = (byBonus: Decimal, part: Decimal, whole: Decimal) =>
  part.gte(whole) ? byBonus : cut(byBonus.times(part).div(whole));

import { type Decimal, maxDecimal } from '@/lib/decimal';
import { splitWithBonus, tradingBonusCovers } from '@/lib/futures';
import { refusals } from '../../../http/refusals';
import { ZERO } from '../../../ledger/sumOf';
import type { Instrument } from '../../../markets/Instrument';
import { cutTo12Decimals, marginAt, partOf } from '../contracts';
import type { FuturesAccount } from '../FuturesAccount';
import { type FuturesOrder, remainingOf } from '../orders/FuturesOrder';
import {
  type Bonus,
  bonusesOf,
  canPayFees,
  deduct,
  recordDeduction,
  unusedAmountOf,
} from './Bonus';

export const activeBonusOf = ({ exchange, account }: FuturesAccount): Bonus | null =>
  bonusesOf(exchange, account).bonus;

export const isTradingBonus = (bonus: Bonus | null) => bonus?.kind === 'COUPON_TRADING_BONUS';

/** Returns the part of the bonus that an open order reserves. */
const reservedBonusOf = (order: FuturesOrder): Decimal =>
  order.bonusShare && order.price
    ? partOf(
        marginAt(order.contract, remainingOf(order), order.price, order.leverage),
        order.bonusShare,
      )
    : ZERO;

/** Returns the part of the bonus that positions and open orders use. */
export const frozenBonusOf = (futuresAccount: FuturesAccount): Decimal =>
  [
    ...futuresAccount.positions.map(({ bonusMargin }) => bonusMargin ?? ZERO),
    ...futuresAccount.openOrders().map(reservedBonusOf),
    activeBonusOf(futuresAccount)?.alwaysFrozen ?? ZERO,
  ].reduce((sum, part) => sum.plus(part), ZERO);

export function isBonusOverdrawn(futuresAccount: FuturesAccount): boolean {
  const bonus = activeBonusOf(futuresAccount);
  return bonus !== null && frozenBonusOf(futuresAccount).gt(unusedAmountOf(bonus));
}

export function freeBonusOf(futuresAccount: FuturesAccount): Decimal {
  const bonus = activeBonusOf(futuresAccount);
  return bonus
    ? maxDecimal(unusedAmountOf(bonus).minus(frozenBonusOf(futuresAccount)), ZERO)
    : ZERO;
}

/**
 * Returns the part of a new margin that the bonus pays. Null if a trading bonus can't pay all of
 * it.
 */
export function bonusMarginPart(
  futuresAccount: FuturesAccount,
  contract: Instrument,
  leverage: number,
  margin: Decimal,
): Decimal | null {
  const bonus = activeBonusOf(futuresAccount);
  const free = freeBonusOf(futuresAccount);
  // Refuse the order: the user expects the bonus to pay a part of it.
  if (!bonus) throw refusals.bonusNotAllowed();
  const isAllowed =
    contract.quote === bonus.coin &&
    bonus.contracts.some((symbol) => symbol === 'ALL' || symbol === contract.symbol) &&
    (leverage <= bonus.maxLeverage || !isTradingBonus(bonus));
  if (!isAllowed) throw refusals.bonusNotAllowed();
  const fee = margin.times(leverage).times(futuresAccount.fees.taker);
  if (isTradingBonus(bonus)) return tradingBonusCovers(margin, fee, free) ? margin : null;
  return splitWithBonus(margin, canPayFees(bonus) ? fee : ZERO, bonus.share, free).byBonus;
}

/**
 * Returns the fraction of a new margin that the bonus pays, or null if nothing is left of the
 * bonus.
 */
export function bonusShareOf(
  futuresAccount: FuturesAccount,
  contract: Instrument,
  leverage: number,
  margin: Decimal,
): Decimal | null {
  const part = bonusMarginPart(futuresAccount, contract, leverage, margin);
  if (!part) throw refusals.insufficientMargin();
  return part.gt(0) ? part.div(margin) : null;
}

const contractNameOf = (contract: Instrument) => `E-${contract.coin.name}-${contract.quote}`;

const DEDUCTION_TYPES = {
  tradeFee: 'TRADE_FEE',
  capitalFee: 'CAPITAL_FEE',
  loss: 'LOSS',
  liquidation: 'LIQUIDATION_LOSS',
} as const;

interface Cost {
  readonly contract: Instrument;
  readonly kind: keyof typeof DEDUCTION_TYPES;
  readonly amount: Decimal;
  /** Whether the position was opened with a bonus. */
  readonly isBonusPosition: boolean;
  readonly positionId: number | null;
  /** Maximum that the bonus pays. By default, the part of it that is free (`freeBonusOf`). */
  readonly max?: Decimal;
  readonly reference: string;
}

/**
 * Pays a part of a cost from the bonus or coupon. This adds money to the balance, from which the
 * caller then books the full cost.
 */
export function payFromBonus(futuresAccount: FuturesAccount, cost: Cost) {
  const { exchange, account } = futuresAccount;
  const { bonus, coupon } = bonusesOf(exchange, account);
  const { contract, kind, amount, isBonusPosition, positionId, reference } = cost;
  if (!amount.gt(0)) return;
  const cause = {
    type: DEDUCTION_TYPES[kind],
    positionId,
    contractName: contractNameOf(contract),
    time: futuresAccount.now(),
  };
  const isLoss = kind === 'loss' || kind === 'liquidation';
  let paid = ZERO;
  if (isBonusPosition && bonus && (isLoss || canPayFees(bonus))) {
    const max = cost.max ?? freeBonusOf(futuresAccount);
    paid = deduct(
      exchange,
      account,
      'bonus',
      cutTo12Decimals(amount.times(bonus.share)),
      cause,
      max,
    );
  } else if (!isBonusPosition && coupon && kind === 'tradeFee') {
    paid = deduct(exchange, account, 'coupon', cutTo12Decimals(amount.times(coupon.share)), cause);
  }
  if (!paid.gt(0)) return;
  exchange.ledger.move({
    account,
    wallet: 'futures',
    coin: contract.quote,
    amount: paid,
    reference,
    kind: 'bonus grant',
    time: futuresAccount.now(),
  });
}

/** Records that an open order reserves a part of the bonus, or releases it. */
export function recordBonusLock(
  futuresAccount: FuturesAccount,
  order: FuturesOrder,
  type: 'ORDER_LOCK' | 'ORDER_UNLOCK',
) {
  const amount = reservedBonusOf(order);
  if (!amount.gt(0)) return;
  recordDeduction(futuresAccount.exchange, futuresAccount.account, 'bonus', amount, {
    type,
    positionId: null,
    contractName: contractNameOf(order.contract),
    time: futuresAccount.now(),
  });
}

/** Returns what the bonus has paid for `part` of the contracts in a position. */
export const bonusPartOf = (paid: Decimal, part: Decimal, whole: Decimal) =>
  part.gte(whole) ? paid : cutTo12Decimals(paid.times(part).div(whole));

import type { Account } from '../../../accounts';
import type { Exchange } from '../../../Exchange';
import { refusals } from '../../../http/refusals';
import { runAndPushChanges } from '../deviceUpdates';
import { type FuturesAccount, futuresAccountOf } from '../FuturesAccount';
import { endOrder } from '../orders/matchingEngine';
import { TriggerStatus } from '../orders/TriggerOrder';
import { closeAtMarket } from '../positions/positionActions';
import { EndReason, endTrigger } from '../targets/targets';
import { type Bonus, bonusesOf, type FeeCoupon, recordDeduction, unusedAmountOf } from './Bonus';
import { activeBonusOf, freeBonusOf, frozenBonusOf } from './bonusMoney';

/** Reason why a bonus has ended, as in the records. */
type BonusEndReason =
  'TRIAL_EXPIRE_CLEAR' | 'TRIAL_RECOVER_BY_TRANSFER' | 'TRIAL_RECOVER_BY_NEW' | 'MANUAL_RECOVER';

/** Replaces the active bonus: a user can have only one. */
export function beginBonus(exchange: Exchange, account: Account, bonus: Bonus) {
  endBonus(exchange, account, 'TRIAL_RECOVER_BY_NEW');
  bonusesOf(exchange, account).bonus = bonus;
}

/**
 * Cancels the orders and closes the positions that the bonus pays for. The rest of the bonus goes
 * back to the exchange.
 */
export function endBonus(exchange: Exchange, account: Account, reason: BonusEndReason) {
  const state = bonusesOf(exchange, account);
  if (!state.bonus) return;
  const futuresAccount = futuresAccountOf(exchange, account);
  runAndPushChanges(futuresAccount, () => closeBonusTrades(futuresAccount));
  const cause = { type: reason, positionId: null, contractName: '', time: exchange.now() };
  const unused = unusedAmountOf(state.bonus);
  state.bonus.used = state.bonus.total;
  if (unused.gt(0)) recordDeduction(exchange, account, 'bonus', unused, cause);
  state.bonus = null;
}

function closeBonusTrades(futuresAccount: FuturesAccount) {
  for (const order of futuresAccount.openOrders())
    if (order.bonusShare) endOrder(futuresAccount, order);
  for (const trigger of futuresAccount.waitingTriggers()) {
    if (trigger.usesBonus)
      endTrigger(futuresAccount, trigger, TriggerStatus.cancelled, EndReason.noMoney);
  }
  for (const position of [...futuresAccount.positions])
    if (position.bonusMargin) closeAtMarket(futuresAccount, position);
}

/**
 * Called before money is transferred out of the futures account. Throws if trial funds are in use.
 * The transfer ends unused trial funds: call `end()` after it.
 */
export function checkTrialFunds(exchange: Exchange, account: Account) {
  const { bonus } = bonusesOf(exchange, account);
  if (!bonus || bonus.kind === 'COUPON_TRADING_BONUS') return { end() {} };
  if (frozenBonusOf(futuresAccountOf(exchange, account)).gt(0)) throw refusals.trialFundsInUse();
  return { end: () => endBonus(exchange, account, 'TRIAL_RECOVER_BY_TRANSFER') };
}

export function endExpiredBonuses(exchange: Exchange) {
  const now = exchange.now();
  for (const account of exchange.accounts.all()) {
    const state = bonusesOf(exchange, account);
    if (state.bonus && state.bonus.expiresAt <= now) {
      endBonus(exchange, account, 'TRIAL_EXPIRE_CLEAR');
    }
    if (state.coupon && state.coupon.expiresAt <= now) state.coupon = null;
  }
}

const percent = (share: Bonus['share']) => share.times(100).toString();

/** Returns the active bonus as the app receives it, or null. */
export function bonusRecord(exchange: Exchange, account: Account) {
  const futuresAccount = futuresAccountOf(exchange, account);
  const bonus = activeBonusOf(futuresAccount);
  if (!bonus) return null;
  const free = freeBonusOf(futuresAccount).toString();
  return {
    ...couponRecord(bonus),
    couponType: bonus.kind,
    symbol: bonus.coin,
    availableAmount: free,
    availableBonus: free,
    frozenAmount: frozenBonusOf(futuresAccount).toString(),
    createdAt: new Date(bonus.startedAt).toISOString(),
    symbolConfig: JSON.stringify(
      bonus.contracts.map((contract) => (contract === 'ALL' ? contract : `E_${contract}`)),
    ),
    leverageConfig: JSON.stringify({ maxLeverage: bonus.maxLeverage }),
  };
}

export const couponRecord = (coupon: FeeCoupon) => ({
  id: coupon.couponId,
  couponId: coupon.couponId,
  couponType: 'COUPON_DEDUCTION',
  amountTotal: coupon.total.toString(),
  amountUsed: coupon.used.toString(),
  bonusRatio: percent(coupon.share),
  expireAt: new Date(coupon.expiresAt).toISOString(),
  status: 'ACTIVE',
});

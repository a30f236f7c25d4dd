import type { Account } from '../../../accounts';
import type { Exchange } from '../../../Exchange';
import { refusals } from '../../../http/refusals';
import { type Desk, deskOf } from '../Desk';
import { finish } from '../orders/matching';
import { TriggerStatus } from '../orders/TriggerOrder';
import { closeAtMarket } from '../positions/positionRoutes';
import { endTrigger, Memo } from '../targets/targets';
import { withNews } from '../telling';
import { type Bonus, bonusesOf, type FeeCoupon, leftOf, note } from './Bonus';
import { activeBonusOf, freeBonusOf, frozenBonusOf } from './bonusMoney';

/** Why a bonus has ended, as the records name it. */
type Ending =
  'TRIAL_EXPIRE_CLEAR' | 'TRIAL_RECOVER_BY_TRANSFER' | 'TRIAL_RECOVER_BY_NEW' | 'MANUAL_RECOVER';

/** There is one at a time: it takes the place of the one before it. */
export function beginBonus(exchange: Exchange, account: Account, bonus: Bonus) {
  endBonus(exchange, account, 'TRIAL_RECOVER_BY_NEW');
  bonusesOf(exchange, account).active = bonus;
}

/** What it pays for ends with it; the rest goes back to the exchange. */
export function endBonus(exchange: Exchange, account: Account, type: Ending) {
  const state = bonusesOf(exchange, account);
  if (!state.active) return;
  const desk = deskOf(exchange, account);
  withNews(desk, () => releaseAll(desk));
  const cause = { type, positionId: null, contractName: '', time: exchange.now() };
  const left = leftOf(state.active);
  state.active.used = state.active.total;
  if (left.gt(0)) note(exchange, account, 'active', left, cause);
  state.active = null;
}

function releaseAll(desk: Desk) {
  for (const order of desk.openOrders()) if (order.bonusShare) finish(desk, order);
  for (const plan of desk.waitingTriggers()) {
    if (plan.usesBonus) endTrigger(desk, plan, TriggerStatus.cancelled, Memo.noMoney);
  }
  for (const position of [...desk.positions]) if (position.byBonus) closeAtMarket(desk, position);
}

/** Trial funds end when something leaves the futures account, and in use they hold it there. */
export function checkTrialFunds(exchange: Exchange, account: Account) {
  const { active } = bonusesOf(exchange, account);
  if (!active || active.kind === 'COUPON_TRADING_BONUS') return { end() {} };
  if (frozenBonusOf(deskOf(exchange, account)).gt(0)) throw refusals.trialFundsInUse();
  return { end: () => endBonus(exchange, account, 'TRIAL_RECOVER_BY_TRANSFER') };
}

export function endExpired(exchange: Exchange) {
  const now = exchange.now();
  for (const account of exchange.accounts.all()) {
    const state = bonusesOf(exchange, account);
    if (state.active && state.active.expiresAt <= now) {
      endBonus(exchange, account, 'TRIAL_EXPIRE_CLEAR');
    }
    if (state.coupon && state.coupon.expiresAt <= now) state.coupon = null;
  }
}

const percent = (share: Bonus['share']) => share.times(100).toString();

/** As the app is told of it; null for none. */
export function bonusRecord(exchange: Exchange, account: Account) {
  const desk = deskOf(exchange, account);
  const bonus = activeBonusOf(desk);
  if (!bonus) return null;
  const free = freeBonusOf(desk).toString();
  return {
    ...couponRecord(bonus),
    couponType: bonus.kind,
    symbol: bonus.coin,
    availableAmount: free,
    availableBonus: free,
    frozenAmount: frozenBonusOf(desk).toString(),
    createdAt: new Date(bonus.begunAt).toISOString(),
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

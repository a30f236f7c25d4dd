import { DAY } from '@/lib/dates';
import { COUPON_STATUS, checkActivation, isTradingFundsType } from '@/lib/rewards';
import { optionalText, textField } from '../../http/readBody';
import { readPage } from '../../http/readPage';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { ZERO } from '../../ledger/sumOf';
import { beginBonus, endBonus } from '../futures/bonus/activeBonus';
import { type BonusKind, bonusesOf } from '../futures/bonus/Bonus';
import { frozenBonusOf } from '../futures/bonus/bonusMoney';
import { futuresAccountOf } from '../futures/FuturesAccount';
import { type Coupon, couponRecord, couponsOf, findPayingBonus } from './Coupon';

export function couponPage({ exchange, account, body }: SignedInCall) {
  const page = readPage(body, { numberField: 'currentPage', hasPageInfo: true });
  const type = optionalText(body, 'type');
  const statuses = Array.isArray(body.status) ? body.status : [];
  const found = couponsOf(exchange, account)
    .all.map((coupon) => couponRecord(exchange, account, coupon))
    .filter((coupon) => !type || coupon.type === type)
    .filter(({ status }) => statuses.length === 0 || statuses.includes(status));
  return {
    currentPage: page.number,
    pageSize: page.size,
    totalNum: found.length,
    totalPage: page.pageCountOf(found),
    items: page.of(found),
  };
}

function findCouponWithStatus({ exchange, account, query }: SignedInCall, status: number): Coupon {
  const id = textField(query, 'couponId');
  const coupon = couponsOf(exchange, account).all.find((candidate) => candidate.id === id);
  if (!coupon) throw refusals.notFound();
  if (couponRecord(exchange, account, coupon).status !== status) throw refusals.couponNotReady();
  return coupon;
}

export function claimCoupon(call: SignedInCall) {
  findCouponWithStatus(call, COUPON_STATUS.pendingReceive).status = 'init';
  return true;
}

/**
 * Returns the coupon in use, or undefined if there is none or the active bonus doesn't come from a
 * coupon.
 */
function findCouponInUse({ exchange, account }: SignedInCall): Coupon | undefined {
  const source = findPayingBonus(exchange, account);
  return couponsOf(exchange, account).all.find(({ id }) => id === source?.couponId);
}

export function activeCoupon(call: SignedInCall) {
  const coupon = findCouponInUse(call);
  return coupon ? couponRecord(call.exchange, call.account, coupon) : null;
}

const REFUSALS = {
  insufficientFuturesBalance: refusals.tooLittleForTrial,
  hasDeductionCoupon: refusals.deductionInUse,
  hasFrozenTrialPosition: refusals.trialFundsInUse,
};

/**
 * Activates a coupon, which pays part of the margin or fees of futures orders from now on. It
 * replaces the coupon in use.
 */
export function activateCoupon(call: SignedInCall) {
  const { exchange, account } = call;
  const coupon = findCouponWithStatus(call, COUPON_STATUS.init);
  const check = checkActivation(coupon, {
    principal: exchange.ledger.available({ account, wallet: 'futures', coin: 'USDT' }),
    frozen: frozenBonusOf(futuresAccountOf(exchange, account)),
    active: activeCoupon(call)?.type ?? null,
  });
  if (check in REFUSALS) throw REFUSALS[check as keyof typeof REFUSALS]();

  const replacedCoupon = findCouponInUse(call);
  const now = exchange.now();
  const expiresAt = now + coupon.validDays * DAY;
  const shared = { couponId: coupon.id, total: coupon.value, share: coupon.share, used: ZERO };
  if (isTradingFundsType(coupon.type)) {
    const { contracts, maxLeverage } = coupon;
    const kind = coupon.type as BonusKind;
    const terms = { kind, coin: 'USDT', contracts, maxLeverage, startedAt: now, expiresAt };
    beginBonus(exchange, account, { ...shared, ...terms });
  } else if (coupon.type === 'COUPON_DEDUCTION') {
    endBonus(exchange, account, 'TRIAL_RECOVER_BY_NEW');
    bonusesOf(exchange, account).coupon = { ...shared, expiresAt };
  } else throw refusals.couponNotReady();
  if (replacedCoupon) replacedCoupon.status = 'recycled';
  Object.assign(coupon, { status: 'inUse', expiresAt });
  return null;
}

/*
 * Carries out a follower's requests to start a copy, change its settings, add or withdraw money,
 * and end it. Handlers read the request body, throw a refusal if a rule is broken, and only then
 * change the copy, so a refused request leaves it as it was. Money moves through `transferToCopy`
 * and `endCopy`. `createCopy` connects a new copy to the trades of its leader and to the checks
 * that run on account updates.
 */
import { initialAmountRange, isInRange } from '@/lib/copying';
import { DAY } from '@/lib/dates';
import { toDecimalOrZero } from '@/lib/decimal';
import type { Account } from '../../../accounts';
import { badParameter, integerField, textField } from '../../../http/readBody';
import { refusals } from '../../../http/refusals';
import type { SignedInCall } from '../../../http/route';
import { futuresAccountOf } from '../../futures/FuturesAccount';
import { type Leader, LeaderReview, leaderByAccount } from '../leaders/Leader';
import { findLeader } from '../leaders/simulatedTraders';
import { Copy, type CopySettings } from './Copy';
import { closeAtTargets, endCopy, endWhenRemoved, transferToCopy } from './endCopy';
import { liquidationNotifier } from './followerMessages';
import {
  amountField,
  COPY_LIMITS,
  findRunningCopy,
  latestCopyOfLeader,
  readCopySettings,
} from './readCopy';
import { TradeCopier } from './TradeCopier';

/** Throws if the user can't copy this lead trader at all, whatever the amount and the settings. */
function checkFollower({ exchange, account }: SignedInCall, leader: Leader) {
  // The first rule that fails decides which refusal the user gets.
  if (!leader.isActive) throw refusals.noLongerLeads();
  const own = leaderByAccount(exchange, account);
  // Someone who leads, or whose application is still waiting, can't follow. `own` may be missing
  // for users who have never applied.
  if (own?.isActive || own?.application === LeaderReview.waiting) throw refusals.leadersDontCopy();
  if (!futuresAccountOf(exchange, account).isOpened) throw refusals.futuresNotOpened();
  // Without a removal the time is negative infinity, so the difference is infinite and passes. A
  // removal exactly `DAY` ago passes too; a later one is refused.
  const removedAt = leader.removedFollowers.get(account.uid) ?? Number.NEGATIVE_INFINITY;
  if (exchange.now() - removedAt < DAY) throw refusals.removedByLeader();
  if (leader.isFull) throw refusals.leaderIsFull();
}

/**
 * `createCopy` comes after the last check, so a refusal leaves no copy without money behind.
 */
export function startCopy(call: SignedInCall) {
  const { exchange, account, body } = call;
  const leader = findLeader(exchange, textField(body, 'leaderUid'));
  if (!leader) throw refusals.noLongerLeads();
  // Looking at the newest copy is enough as long as a new one starts only after the previous one
  // has ended.
  const latestCopy = latestCopyOfLeader(call, body);
  if (latestCopy?.isRunning) throw refusals.copiedAlready();
  checkFollower(call, leader);
  const settings = readCopySettings(body, leader);
  const amount = amountField(body, 'followAmount');
  // The trader's own minimum enters the range beside the general limits; `toDecimalOrZero` lets a
  // minimum that isn't a number count as zero.
  const range = initialAmountRange(COPY_LIMITS, toDecimalOrZero(leader.minAmount));
  if (!isInRange(amount, range)) throw refusals.copyAmountOutsideLimits(range);
  const walletCoin = { account, wallet: 'spot', coin: 'USDT' } as const;
  // An amount equal to the available balance is accepted.
  if (amount.gt(exchange.ledger.available(walletCoin))) throw refusals.insufficientBalance();
  transferToCopy(createCopy(leader, account, settings), amount);
  return true;
}

/**
 * Moves no money: the caller has to fund the copy with `transferToCopy`.
 */
export function createCopy(leader: Leader, follower: Account, settings: CopySettings): Copy {
  const copy = new Copy(leader, follower, settings);
  // One `TradeCopier` serves all copies of a trader. `??=` keeps the existing one when a second
  // follower joins.
  leader.futuresAccount.tradeListener ??= new TradeCopier(leader);
  copy.futuresAccount.tradeListener = liquidationNotifier(copy);
  // Targets come first: if they close the last position of a removed follower, the copy can end in
  // the same update.
  copy.futuresAccount.onUpdate = () => {
    closeAtTargets(copy);
    endWhenRemoved(copy);
  };
  return copy;
}

/** Changes the settings only: ignores `followAmount`, and closes no positions. */
export function updateCopy(call: SignedInCall) {
  const copy = findRunningCopy(call, call.body);
  // The copy itself is passed along so that pairs it already follows stay selectable after the
  // trader has dropped them.
  copy.settings = readCopySettings(call.body, copy.leader, copy);
  return true;
}

/** Values of `updateType` in requests: add money to a copy, or withdraw it. */
const ADD = 1;
const WITHDRAW = 2;

export function changeAmount(call: SignedInCall) {
  const copy = findRunningCopy(call, call.body);
  const amount = amountField(call.body, 'amount');
  const type = integerField(call.body, 'updateType');
  if (type !== ADD && type !== WITHDRAW) throw badParameter('updateType');
  if (type === WITHDRAW) {
    // Money can be withdrawn only while no position is open. Taking out the whole balance is
    // allowed and doesn't end the copy.
    if (copy.futuresAccount.positions.length > 0) throw refusals.copyHasPositions();
    if (amount.gt(copy.balance)) throw refusals.insufficientBalance();
    transferToCopy(copy, amount.neg());
    return true;
  }
  // Stands below the withdrawal branch, so a removed follower can't add money but isn't kept from
  // withdrawing it.
  if (copy.isRemoved) throw refusals.copyIsEnding();
  // The limit holds for the balance after the addition: 150,000 plus 50,000 is accepted, 150,000
  // plus 50,001 is refused.
  if (copy.balance.plus(amount).gt(COPY_LIMITS.max)) {
    throw refusals.copyAmountOutsideLimits(COPY_LIMITS);
  }
  transferToCopy(copy, amount);
  return true;
}

/**
 * A second cancellation is refused, because `findRunningCopy` throws once the newest copy has
 * ended.
 */
export function cancelCopy(call: SignedInCall) {
  endCopy(findRunningCopy(call, call.body));
  return true;
}

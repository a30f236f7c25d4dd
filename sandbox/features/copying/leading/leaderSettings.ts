/*
 * Lets an active lead trader change what can be copied and on which terms, remove a follower, or
 * stop leading. Requests are checked first and then change the trader's record. A new choice of
 * pairs is passed on to the settings of the copies, and a higher profit share is announced to
 * followers. The check that runs every second uses the same way through `setPairs` when contracts
 * are listed or delisted.
 */
import {
  expandAllPairs,
  isInRange,
  MAX_PROFIT_SHARE,
  pairsAfterChange,
  stillOfferedPairs,
} from '@/lib/copying';
import type { Exchange } from '../../../Exchange';
import { badParameter, integerField, textField } from '../../../http/readBody';
import { refusals } from '../../../http/refusals';
import type { SignedInCall } from '../../../http/route';
import { defineExchangeState } from '../../state';
import type { Copy } from '../copies/Copy';
import { endWhenRemoved, stopLeading } from '../copies/endCopy';
import { notifyFollower } from '../copies/followerMessages';
import { amountField, booleanField, COPY_LIMITS, pairsField } from '../copies/readCopy';
import { copyablePairs, type Leader, leadersOf } from '../leaders/Leader';
import { activeLeader } from './leaderApplication';

/**
 * Changes the pairs that can be copied. Copies with `followsNewPairs` follow added pairs
 * immediately.
 */
function setPairs(leader: Leader, offeredPairs: readonly string[]) {
  // Kept because `pairsAfterChange` needs the old choice and the new one. If BTCUSDT becomes
  // BTCUSDT and ETHUSDT, a copy that follows new pairs gets ETHUSDT too.
  const before = leader.pairs;
  leader.pairs = offeredPairs;
  for (const copy of leader.copies) {
    const { pairs, followsNewPairs } = copy.settings;
    copy.settings.pairs = pairsAfterChange(
      pairs,
      { before, offered: offeredPairs },
      followsNewPairs,
    );
  }
}

/**
 * A missing field leaves its setting alone. `null` and empty text count as present.
 */
const hasField = (body: Record<string, unknown>, name: string) => body[name] !== undefined;

/** Reads all fields before it changes anything, so that one invalid value changes nothing. */
export function changeSettings(call: SignedInCall) {
  const { exchange, body } = call;
  const leader = activeLeader(call);
  const changes: (() => void)[] = [];
  // Reads the value at once but only queues the assignment. The queue runs after the last check,
  // so `enableAum: false` together with an unknown pair leaves `enableAum` as it was.
  const readFlag = (name: string, change: (value: boolean) => void) => {
    if (!hasField(body, name)) return;
    const value = booleanField(body, name);
    changes.push(() => change(value));
  };
  readFlag('autoFollowNewPairs', (value) => {
    leader.leadsNewPairs = value;
  });
  readFlag('enableContractOrder', (value) => {
    leader.allowsCopying = value;
  });
  readFlag('enableAum', (value) => {
    leader.shows.aum = value;
  });
  readFlag('enablePositionSize', (value) => {
    leader.shows.positionSize = value;
  });
  readFlag('enableFollowers', (value) => {
    leader.shows.followers = value;
  });
  if (hasField(body, 'orderPairs')) {
    const copyable = copyablePairs(exchange);
    const pairs = expandAllPairs(pairsField(body, 'orderPairs'), copyable);
    if (pairs.length === 0) throw refusals.noSymbols();
    if (!pairs.every((pair) => copyable.includes(pair))) throw badParameter('orderPairs');
    changes.push(() => setPairs(leader, pairs));
  }
  // Empty text removes the minimum. This has to come first, because `hasField` is true for empty
  // text as well and the other branch demands an amount within the limits.
  if (body.minSmartFollowAmount === '') {
    changes.push(() => {
      leader.minAmount = '';
    });
  } else if (hasField(body, 'minSmartFollowAmount')) {
    const amount = amountField(body, 'minSmartFollowAmount');
    if (!isInRange(amount, COPY_LIMITS)) throw refusals.copyAmountOutsideLimits(COPY_LIMITS);
    changes.push(() => {
      leader.minAmount = amount.toString();
    });
  }
  for (const change of changes) change();
  return true;
}

/**
 * Applies to positions that are opened from now on. Followers are notified only if the share rises.
 */
export function changeProfitShare(call: SignedInCall) {
  const leader = activeLeader(call);
  const share = integerField(call.body, 'profitShareRatio');
  if (share < 0 || share > MAX_PROFIT_SHARE) throw badParameter('profitShareRatio');
  // Compared before the old share is overwritten. An equal share isn't higher, so sending the same
  // value twice notifies nobody.
  const isHigher = share > leader.profitShare;
  leader.profitShare = share;
  for (const copy of isHigher ? leader.presentCopies() : []) {
    notifyFollower(copy, {
      en: `the trader now takes ${share}% of the profit. This applies to new positions; open positions keep the old share.`,
      zh: `带单员已将分润比例上调至 ${share}%，自其下一笔带单起生效，当前持仓仍按原比例分润。`,
    });
  }
  return true;
}

export function removeFollower(call: SignedInCall) {
  const uid = textField(call.query, 'followerUid');
  const copy = activeLeader(call)
    .runningCopies()
    .find(({ follower }) => follower.uid === uid);
  if (!copy) throw refusals.noSuchFollower();
  removeFollowerFromCopy(copy);
  return null;
}

/** Stops copying new positions. The copy ends when its last open position is closed. */
export function removeFollowerFromCopy(copy: Copy) {
  const { leader, follower } = copy;
  // The time is kept because a removed follower has to wait before copying this trader again.
  leader.removedFollowers.set(follower.uid, leader.exchange.now());
  copy.isRemoved = true;
  endWhenRemoved(copy);
  // Without open positions the copy has already ended, and the message below, which speaks of
  // remaining positions, wouldn't apply.
  if (!copy.isRunning) return;
  notifyFollower(copy, {
    en: 'the trader has removed you. Nothing new is copied; it ends with its last open position.',
    zh: '带单员已将您移除，不再跟随新仓位，现有仓位全部平仓后跟单结束。',
  });
}

export function giveUpLeading(call: SignedInCall) {
  const leader = activeLeader(call);
  if (leader.futuresAccount.positions.length > 0) throw refusals.leaderHasPositions();
  stopLeading(leader);
  return true;
}

/**
 * The pairs as the previous check saw them. The first check creates this from the current pairs
 * and therefore finds nothing new.
 */
const lastCopyablePairs = defineExchangeState('copyable pairs', (exchange) => ({
  pairs: copyablePairs(exchange),
}));

/**
 * Called every second. Removes delisted contracts from all lead traders, and adds newly listed ones
 * to those with `leadsNewPairs`.
 */
export function updateLeadPairs(exchange: Exchange) {
  const before = lastCopyablePairs(exchange).pairs;
  const pairs = copyablePairs(exchange);
  const added = pairs.filter((pair) => !before.includes(pair));
  lastCopyablePairs(exchange).pairs = pairs;
  // If nothing was added and the number is the same, nothing was removed either. When one contract
  // replaces another, the number stays the same too, but `added` isn't empty.
  if (added.length === 0 && pairs.length === before.length) return;
  for (const leader of leadersOf(exchange).values()) {
    // `added` has only the pairs that are new since the previous check, so pairs the trader
    // deselected earlier don't come back.
    const selected = leader.leadsNewPairs ? [...leader.pairs, ...added] : leader.pairs;
    setPairs(leader, stillOfferedPairs(selected, pairs));
  }
}

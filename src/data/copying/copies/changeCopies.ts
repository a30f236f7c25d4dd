import { type FuturesPosition, shownPosition } from '@/data/futures/account';
import { closingOf } from '@/data/futures/orders';
import type { Action } from '@/data/sending';
import { namedPairs } from '@/lib/copying';
import { anything } from '@/lib/read';
import {
  type AmountChange,
  type CopyTerms,
  findCopiedClosed,
  findCopyEnd,
  findCopyMoney,
  findCopyStart,
  findCopyTerms,
} from './copies.lookUp';

/** What changes one copy waits for each other: `useIsSending(copyKey(uid))`. */
export const copyKey = (leaderUid: string) => `copy ${leaderUid}`;

/** Whoever wants out waits for nothing else. */
export const endingKey = (leaderUid: string) => `end copy ${leaderUid}`;

const sent = ({ takeProfitRatio, stopLossRatio, ...terms }: CopyTerms) => ({
  ...terms,
  followMode: 'SMART_MODE',
  takeProfitRatio: takeProfitRatio || 0,
  stopLossRatio: stopLossRatio || 0,
});

/**
 * Begins to copy a lead trader, whose `name` is for the user, with money of the spot account. `led` are the
 * names of all that he leads.
 */
export const startingCopy = (
  terms: CopyTerms,
  led: readonly string[],
  name?: string,
): Action<unknown> => ({
  key: copyKey(terms.leaderUid),
  path: '/follow/follower/apply',
  body: sent(terms),
  read: anything,
  find: findCopyStart({
    uid: terms.leaderUid,
    amount: terms.followAmount,
    shown: {
      name,
      takeProfitRatio: terms.takeProfitRatio,
      stopLossRatio: terms.stopLossRatio,
      pairs: namedPairs(terms.followPairs, led).length,
    },
  }),
});

/** Moves no money, whatever amount it names. */
export const changingTerms = (
  terms: CopyTerms,
  led: readonly string[],
  name?: string,
): Action<unknown> => ({
  key: copyKey(terms.leaderUid),
  path: '/follow/follower/update',
  body: sent(terms),
  read: anything,
  find: findCopyTerms({ ...terms, led, shown: name }),
});

/** Closes what is open, at market, and gives the rest back to the spot account. */
export const endingCopy = (leaderUid: string, name?: string): Action<unknown> => ({
  key: endingKey(leaderUid),
  path: '/follow/follower/cancel',
  body: { leaderUid },
  read: anything,
  mayRepeat: true,
  find: findCopyEnd({ uid: leaderUid, shown: name }),
});

/** Between the spot account and a copy. */
export const movingCopyMoney = (
  leaderUid: string,
  change: AmountChange,
  amount: string,
  name?: string,
): Action<unknown> => ({
  key: copyKey(leaderUid),
  path: '/follow/follower/update-follow-amount',
  body: { leaderUid, amount, updateType: change === 'add' ? 1 : 2 },
  read: anything,
  find: findCopyMoney({ uid: leaderUid, change, amount, shown: name }),
});

/** One position of a copy, at market. `held` are all that it has: two can lie on one side. */
export function closingCopied(
  leaderUid: string,
  position: FuturesPosition,
  held: readonly FuturesPosition[],
): Action<unknown> {
  const { id: positionId, symbol, orderSide } = position;
  const isAlone = !held.some(
    (one) => one.id !== positionId && one.symbol === symbol && one.orderSide === orderSide,
  );
  const place = isAlone && { place: { symbol, orderSide } };
  return closingOf(
    position,
    findCopiedClosed({ uid: leaderUid, positionId, ...place, shown: shownPosition(position) }),
  );
}

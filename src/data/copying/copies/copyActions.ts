import { type FuturesPosition, toShownPosition } from '@/data/futures/account';
import { closePositionAction } from '@/data/futures/orders';
import type { Action } from '@/data/sending';
import { expandAllPairs } from '@/lib/copying';
import { anything } from '@/lib/read';
import {
  type AmountChange,
  type CopyTerms,
  closedCopyPositionLookUp,
  copyEndLookUp,
  copyMoneyLookUp,
  copyStartLookUp,
  copyTermsLookUp,
} from './copies.lookUp';

/**
 * Common key of the requests that start or change a copy, so that only one is pending at a time:
 * `useIsSending(copyActionKey(uid))`.
 */
export const copyActionKey = (leaderUid: string) => `copy ${leaderUid}`;

/** Ending a copy has its own key, so that it is possible while another change is pending. */
export const endCopyKey = (leaderUid: string) => `end copy ${leaderUid}`;

const toRequestBody = ({ takeProfitRatio, stopLossRatio, ...terms }: CopyTerms) => ({
  ...terms,
  followMode: 'SMART_MODE',
  takeProfitRatio: takeProfitRatio || 0,
  stopLossRatio: stopLossRatio || 0,
});

/**
 * Starts to copy a lead trader with money from the spot account. `offeredPairs` contains the names
 * of all contracts that the lead trader offers; `name` is the lead trader's name, for display only.
 */
export const startCopyAction = (
  terms: CopyTerms,
  offeredPairs: readonly string[],
  name?: string,
): Action<unknown> => ({
  key: copyActionKey(terms.leaderUid),
  path: '/follow/follower/apply',
  body: toRequestBody(terms),
  read: anything,
  lookUp: copyStartLookUp({
    uid: terms.leaderUid,
    amount: terms.followAmount,
    shown: {
      name,
      takeProfitRatio: terms.takeProfitRatio,
      stopLossRatio: terms.stopLossRatio,
      pairs: expandAllPairs(terms.followPairs, offeredPairs).length,
    },
  }),
});

/** Changes the settings of a copy. Moves no money, even though the request contains an amount. */
export const updateCopyAction = (
  terms: CopyTerms,
  offeredPairs: readonly string[],
  name?: string,
): Action<unknown> => ({
  key: copyActionKey(terms.leaderUid),
  path: '/follow/follower/update',
  body: toRequestBody(terms),
  read: anything,
  lookUp: copyTermsLookUp({ ...terms, led: offeredPairs, shown: name }),
});

/**
 * Closes all open positions at market price, and returns the remaining money to the spot account.
 */
export const endCopyAction = (leaderUid: string, name?: string): Action<unknown> => ({
  key: endCopyKey(leaderUid),
  path: '/follow/follower/cancel',
  body: { leaderUid },
  read: anything,
  mayRepeat: true,
  lookUp: copyEndLookUp({ uid: leaderUid, shown: name }),
});

/** Moves money between the spot account and a copy. */
export const moveCopyMoneyAction = (
  leaderUid: string,
  change: AmountChange,
  amount: string,
  name?: string,
): Action<unknown> => ({
  key: copyActionKey(leaderUid),
  path: '/follow/follower/update-follow-amount',
  body: { leaderUid, amount, updateType: change === 'add' ? 1 : 2 },
  read: anything,
  lookUp: copyMoneyLookUp({ uid: leaderUid, change, amount, shown: name }),
});

/**
 * Closes one position of a copy at market price. `positions` contains all positions of the copy.
 */
export function closeCopyPositionAction(
  leaderUid: string,
  position: FuturesPosition,
  positions: readonly FuturesPosition[],
): Action<unknown> {
  const { id: positionId, symbol, orderSide } = position;
  const isUnique = !positions.some(
    (other) => other.id !== positionId && other.symbol === symbol && other.orderSide === orderSide,
  );
  // If `place` is set, the look-up assumes that any other position with this contract and side was
  // opened after the closing. So `place` is left out if the copy already has such a position.
  const contractAndSide = isUnique && { place: { symbol, orderSide } };
  return closePositionAction(
    position,
    closedCopyPositionLookUp({
      uid: leaderUid,
      positionId,
      ...contractAndSide,
      shown: toShownPosition(position),
    }),
  );
}

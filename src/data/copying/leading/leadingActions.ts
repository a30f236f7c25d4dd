import type { Action } from '@/data/sending';
import { anything } from '@/lib/read';
import type { LeaderFollower } from '../leaders/followers';
import {
  cancelledApplicationLookUp,
  type LeadSettings,
  leadApplicationLookUp,
  leadingEndLookUp,
  leadSettingsLookUp,
  profitShareLookUp,
  publicProfileLookUp,
  removedFollowerLookUp,
} from './leading.lookUp';

/**
 * Common key of the requests to apply, to change the profile and to stop leading, so that only one
 * of them is pending at a time: `useIsSending(leadingActionKey)`.
 */
export const leadingActionKey = 'leading';

/** Profile of a lead trader that other users see. */
export interface PublicProfile {
  readonly nickName: string;
  readonly intro: string;
  /** URL of a picture; empty if there is none. */
  readonly avatar: string;
}

export const applyToLeadAction = (
  { avatar, ...profile }: PublicProfile,
  proofAttachments: readonly string[],
): Action<unknown> => ({
  key: leadingActionKey,
  path: '/follow/leader/apply',
  body: {
    ...profile,
    ...(avatar.trim() && { avatar }),
    ...(proofAttachments.length > 0 && { proofAttachments }),
  },
  read: anything,
  lookUp: leadApplicationLookUp({}),
});

export const cancelApplicationAction = (): Action<unknown> => ({
  key: leadingActionKey,
  path: '/follow/leader/give-up-apply',
  method: 'GET',
  body: {},
  read: anything,
  lookUp: cancelledApplicationLookUp({}),
});

/** `hasChangeInReview`: whether an earlier change to the profile is still in review. */
export const changePublicProfileAction = (
  profile: PublicProfile,
  hasChangeInReview = false,
): Action<unknown> => ({
  key: leadingActionKey,
  path: '/follow/leader/profile/update',
  body: profile,
  read: anything,
  lookUp: publicProfileLookUp({ isOneInReview: hasChangeInReview, shown: profile.nickName }),
});

/** Also ends all copies of this lead trader. */
export const stopLeadingAction = (): Action<unknown> => ({
  key: leadingActionKey,
  path: '/follow/leader/cancel-leader',
  method: 'GET',
  body: {},
  read: anything,
  lookUp: leadingEndLookUp({}),
});

/** Each setting has its own key, so that two settings can be changed in a row. */
export const leadSettingKey = (name: keyof LeadSettings) => `lead ${name}`;

export const changeLeadSettingsAction = (settings: LeadSettings): Action<unknown> => ({
  key: `lead ${Object.keys(settings).join()}`,
  path: '/follow/leader/settings/update',
  body: settings,
  read: anything,
  lookUp: leadSettingsLookUp(settings),
});

/** Whole percent. Applies to positions that are opened from then on. */
export const changeProfitShareAction = (ratio: number): Action<unknown> => ({
  key: 'lead profitShareRatio',
  path: '/follow/leader/profit-share/update',
  body: { profitShareRatio: String(ratio) },
  read: anything,
  lookUp: profitShareLookUp({ ratio }),
});

export const removeFollowerKey = (followerUid: string) => `remove follower ${followerUid}`;

/** Sells nothing: the follower's copy ends with its last open position. */
export const removeFollowerAction = (
  leaderUid: string,
  { uid: followerUid, nickName }: Pick<LeaderFollower, 'uid' | 'nickName'>,
): Action<unknown> => ({
  key: removeFollowerKey(followerUid),
  path: '/follow/leader/follower/remove',
  method: 'GET',
  body: { followerUid },
  read: anything,
  lookUp: removedFollowerLookUp({ leaderUid, followerUid, shown: nickName || followerUid }),
});

import type { Action } from '@/data/sending';
import { anything } from '@/lib/read';
import type { LeaderFollower } from '../leaders/followers';
import {
  findApplication,
  findApplicationGone,
  findFollowerRemoved,
  findLeadEnd,
  findLeadSettings,
  findNewProfile,
  findProfitShare,
  type LeadSettings,
} from './leading.lookUp';

/** Applying, changing the profile and giving up wait for each other: `useIsSending(leadingKey)`. */
export const leadingKey = 'leading';

/** What others see of a lead trader. */
export interface PublicProfile {
  readonly nickName: string;
  readonly intro: string;
  /** The address of a picture; empty for none. */
  readonly avatar: string;
}

export const applyingToLead = (
  { avatar, ...profile }: PublicProfile,
  proofAttachments: readonly string[],
): Action<unknown> => ({
  key: leadingKey,
  path: '/follow/leader/apply',
  body: {
    ...profile,
    ...(avatar.trim() && { avatar }),
    ...(proofAttachments.length > 0 && { proofAttachments }),
  },
  read: anything,
  find: findApplication({}),
});

export const givingUpApplication = (): Action<unknown> => ({
  key: leadingKey,
  path: '/follow/leader/give-up-apply',
  method: 'GET',
  body: {},
  read: anything,
  find: findApplicationGone({}),
});

/** `isOneInReview`: an earlier change of it still is. */
export const changingPublicProfile = (
  profile: PublicProfile,
  isOneInReview = false,
): Action<unknown> => ({
  key: leadingKey,
  path: '/follow/leader/profile/update',
  body: profile,
  read: anything,
  find: findNewProfile({ isOneInReview, shown: profile.nickName }),
});

/** Ends all copies of the user. */
export const givingUpLeading = (): Action<unknown> => ({
  key: leadingKey,
  path: '/follow/leader/cancel-leader',
  method: 'GET',
  body: {},
  read: anything,
  find: findLeadEnd({}),
});

/** Each setting goes by itself: two that are changed in a row both count. */
export const leadSettingKey = (name: keyof LeadSettings) => `lead ${name}`;

export const changingLeadSettings = (settings: LeadSettings): Action<unknown> => ({
  key: `lead ${Object.keys(settings).join()}`,
  path: '/follow/leader/settings/update',
  body: settings,
  read: anything,
  find: findLeadSettings(settings),
});

/** In whole percent, for positions from then on. */
export const changingProfitShare = (ratio: number): Action<unknown> => ({
  key: 'lead profitShareRatio',
  path: '/follow/leader/profit-share/update',
  body: { profitShareRatio: String(ratio) },
  read: anything,
  find: findProfitShare({ ratio }),
});

export const removingKey = (followerUid: string) => `remove follower ${followerUid}`;

/** Sells nothing: his copy ends with its last open position. */
export const removingFollower = (
  leaderUid: string,
  { uid: followerUid, nickName }: Pick<LeaderFollower, 'uid' | 'nickName'>,
): Action<unknown> => ({
  key: removingKey(followerUid),
  path: '/follow/leader/follower/remove',
  method: 'GET',
  body: { followerUid },
  read: anything,
  find: findFollowerRemoved({ leaderUid, followerUid, shown: nickName || followerUid }),
});

import { lookUp } from '@/data/sending';
import { toDecimalOrZero } from '@/lib/decimal';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { followersOf } from '../leaders/followers';
import { type LeaderProfile, traderApplyStatus } from '../leaders/LeaderProfile';
import { askOwnLeaderProfile } from '../leaders/leaderProfiles';
import { askAll } from '../recordPages';

const openLeading = () => push('/futuresCopyTradingMainScreen');

const ownStatus = async () => traderApplyStatus(await askOwnLeaderProfile());

export const findApplication = lookUp('leadApplication', {
  title: () => l10nTranslate('sending_leadApplication'),
  find: async () => ['inReview', 'isTrader'].includes(await ownStatus()),
  openRecords: openLeading,
  isSetting: true,
});

export const findApplicationGone = lookUp('leadApplicationGone', {
  title: () => l10nTranslate('sending_leadApplicationGone'),
  find: async () => !['inReview', 'reject'].includes(await ownStatus()),
  openRecords: openLeading,
  isSetting: true,
});

export const findLeadEnd = lookUp('leadEnd', {
  title: () => l10nTranslate('sending_leadEnd'),
  find: async () => (await ownStatus()) !== 'isTrader',
  openRecords: openLeading,
});

/** Others see a new profile only once it was looked at. Which one is in review nobody tells. */
export const findNewProfile = lookUp('leadProfile', {
  title: () => l10nTranslate('sending_leadProfile'),
  find: async ({ isOneInReview }: { readonly isOneInReview: boolean }) =>
    !isOneInReview && (await askOwnLeaderProfile())?.updateApplyStatus === 0,
  openRecords: openLeading,
  isSetting: true,
});

/** Each part that is named changes by itself; the others stay. */
export interface LeadSettings {
  readonly autoFollowNewPairs?: boolean;
  readonly enableContractOrder?: boolean;
  readonly orderPairs?: readonly string[];
  /** Those taken out. */
  readonly cancelOrderPairs?: readonly string[];
  /** Decimal text in USDT; "" for none. */
  readonly minSmartFollowAmount?: string;
  readonly enableAum?: boolean;
  readonly enablePositionSize?: boolean;
  readonly enableFollowers?: boolean;
}

function holds(wanted: LeadSettings, now: LeaderProfile): boolean {
  const {
    orderPairs = now.orderPairs,
    cancelOrderPairs: _,
    minSmartFollowAmount,
    ...flags
  } = wanted;
  const least = toDecimalOrZero(now.minSmartFollowAmount);
  return (
    (minSmartFollowAmount === undefined || least.eq(toDecimalOrZero(minSmartFollowAmount))) &&
    orderPairs.length === now.orderPairs.length &&
    orderPairs.every((pair) => now.orderPairs.includes(pair)) &&
    Object.entries(flags).every(([name, isOn]) => now[name as keyof typeof flags] === isOn)
  );
}

export const findLeadSettings = lookUp('leadSettings', {
  title: () => l10nTranslate('sending_leadSettings'),
  async find(wanted: LeadSettings) {
    const now = await askOwnLeaderProfile();
    return now !== null && holds(wanted, now);
  },
  openRecords: openLeading,
  isSetting: true,
});

export const findProfitShare = lookUp('profitShare', {
  title: ({ ratio }: { readonly ratio: number }) => l10nTranslate('sending_profitShare', { ratio }),
  async find({ ratio }) {
    const now = await askOwnLeaderProfile();
    return now !== null && toDecimalOrZero(now.profitShareRatio).eq(ratio);
  },
  openRecords: openLeading,
  isSetting: true,
});

interface Removed {
  readonly leaderUid: string;
  readonly followerUid: string;
}

export const findFollowerRemoved = lookUp('followerRemoved', {
  title: () => l10nTranslate('sending_followerRemoved'),
  async find({ leaderUid, followerUid }: Removed) {
    const followers = await askAll(followersOf(leaderUid));
    return followers.every(({ uid }) => uid !== followerUid);
  },
  openRecords: openLeading,
  isSetting: true,
});

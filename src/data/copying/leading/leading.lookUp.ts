import { lookUp, titleWith } from '@/data/sending';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatSum } from '@/lib/numbers';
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

interface NewProfile {
  readonly isOneInReview: boolean;
  /** The name in it. */
  readonly shown?: string;
}

/** Others see a new profile only once it was looked at. Which one is in review nobody tells. */
export const findNewProfile = lookUp('leadProfile', {
  title: ({ shown }: NewProfile) => titleWith(l10nTranslate('sending_leadProfile'), shown),
  find: async ({ isOneInReview }) =>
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

const SWITCHES = {
  enableContractOrder: 'trade_futuresLead',
  autoFollowNewPairs: 'trade_autoLeadNew',
  enableAum: 'trade_aum',
  enablePositionSize: 'trade_sizeOfPositions',
  enableFollowers: 'trade_follower',
} as const satisfies Partial<Record<keyof LeadSettings, string>>;

/** What the page with the setting calls it, and what it shall be. */
function settingsTitle({ orderPairs, minSmartFollowAmount, ...flags }: LeadSettings): string {
  if (orderPairs) return titleWith(l10nTranslate('trade_leadSymbol'), ...orderPairs);
  if (minSmartFollowAmount !== undefined) {
    const least = minSmartFollowAmount && formatSum(minSmartFollowAmount, 'USDT');
    return titleWith(l10nTranslate('trade_smartCopyMinAmount'), least);
  }
  const changed = Object.entries(SWITCHES).find(([name]) => name in flags);
  if (!changed) return l10nTranslate('sending_leadSettings');
  const [name, word] = changed;
  const isOn = flags[name as keyof typeof SWITCHES];
  return titleWith(l10nTranslate(word), l10nTranslate(isOn ? 'mine_open' : 'mine_close'));
}

export const findLeadSettings = lookUp('leadSettings', {
  title: settingsTitle,
  async find(wanted) {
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
  /** His name. */
  readonly shown?: string;
}

export const findFollowerRemoved = lookUp('followerRemoved', {
  title: ({ shown }: Removed) => titleWith(l10nTranslate('sending_followerRemoved'), shown),
  async find({ leaderUid, followerUid }) {
    const followers = await askAll(followersOf(leaderUid));
    return followers.every(({ uid }) => uid !== followerUid);
  },
  openRecords: openLeading,
  isSetting: true,
});

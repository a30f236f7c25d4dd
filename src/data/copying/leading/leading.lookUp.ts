import { defineLookUp, titleWith } from '@/data/sending';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatCoinAmount } from '@/lib/numbers';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { followersSource } from '../leaders/followers';
import { type LeaderProfile, traderApplyStatus } from '../leaders/LeaderProfile';
import { fetchOwnLeaderProfile } from '../leaders/leaderProfiles';
import { fetchAllRecords } from '../recordPages';

const openLeading = () => push('/futuresCopyTradingMainScreen');

const ownStatus = async () => traderApplyStatus(await fetchOwnLeaderProfile());

export const leadApplicationLookUp = defineLookUp('leadApplication', {
  title: () => l10nTranslate('sending_leadApplication'),
  find: async () => ['inReview', 'isTrader'].includes(await ownStatus()),
  openRecords: openLeading,
  isSetting: true,
});

export const cancelledApplicationLookUp = defineLookUp('leadApplicationGone', {
  title: () => l10nTranslate('sending_leadApplicationGone'),
  find: async () => !['inReview', 'reject'].includes(await ownStatus()),
  openRecords: openLeading,
  isSetting: true,
});

export const leadingEndLookUp = defineLookUp('leadEnd', {
  title: () => l10nTranslate('sending_leadEnd'),
  find: async () => (await ownStatus()) !== 'isTrader',
  openRecords: openLeading,
});

interface NewProfile {
  /** Whether an earlier change to the profile was still in review. */
  readonly isOneInReview: boolean;
  /** Name in the new profile. */
  readonly shown?: string;
}

/**
 * Other users see a new profile only after its review. The exchange doesn't say which change is in
 * review, so a second one can't be found.
 */
export const publicProfileLookUp = defineLookUp('leadProfile', {
  title: ({ shown }: NewProfile) => titleWith(l10nTranslate('sending_leadProfile'), shown),
  find: async ({ isOneInReview }) =>
    !isOneInReview && (await fetchOwnLeaderProfile())?.updateApplyStatus === 0,
  openRecords: openLeading,
  isSetting: true,
});

/** Only the given settings are changed. */
export interface LeadSettings {
  readonly autoFollowNewPairs?: boolean;
  readonly enableContractOrder?: boolean;
  readonly orderPairs?: readonly string[];
  /** Contracts that the user has removed. */
  readonly cancelOrderPairs?: readonly string[];
  /** Decimal string in USDT; empty for no minimum. */
  readonly minSmartFollowAmount?: string;
  readonly enableAum?: boolean;
  readonly enablePositionSize?: boolean;
  readonly enableFollowers?: boolean;
}

function matchesProfile(settings: LeadSettings, profile: LeaderProfile): boolean {
  const {
    orderPairs = profile.orderPairs,
    cancelOrderPairs: _,
    minSmartFollowAmount,
    ...flags
  } = settings;
  const minAmount = toDecimalOrZero(profile.minSmartFollowAmount);
  return (
    (minSmartFollowAmount === undefined || minAmount.eq(toDecimalOrZero(minSmartFollowAmount))) &&
    orderPairs.length === profile.orderPairs.length &&
    orderPairs.every((pair) => profile.orderPairs.includes(pair)) &&
    Object.entries(flags).every(([name, isOn]) => profile[name as keyof typeof flags] === isOn)
  );
}

const SWITCHES = {
  enableContractOrder: 'trade_futuresLead',
  autoFollowNewPairs: 'trade_autoLeadNew',
  enableAum: 'trade_aum',
  enablePositionSize: 'trade_sizeOfPositions',
  enableFollowers: 'trade_follower',
} as const satisfies Partial<Record<keyof LeadSettings, string>>;

/** Formats the changed setting and its new value, in the words of the settings page. */
function settingsTitle({ orderPairs, minSmartFollowAmount, ...flags }: LeadSettings): string {
  if (orderPairs) return titleWith(l10nTranslate('trade_leadSymbol'), ...orderPairs);
  if (minSmartFollowAmount !== undefined) {
    const minAmount = minSmartFollowAmount && formatCoinAmount(minSmartFollowAmount, 'USDT');
    return titleWith(l10nTranslate('trade_smartCopyMinAmount'), minAmount);
  }
  const changed = Object.entries(SWITCHES).find(([name]) => name in flags);
  if (!changed) return l10nTranslate('sending_leadSettings');
  const [name, word] = changed;
  const isOn = flags[name as keyof typeof SWITCHES];
  return titleWith(l10nTranslate(word), l10nTranslate(isOn ? 'mine_open' : 'mine_close'));
}

export const leadSettingsLookUp = defineLookUp('leadSettings', {
  title: settingsTitle,
  async find(settings) {
    const profile = await fetchOwnLeaderProfile();
    return profile !== null && matchesProfile(settings, profile);
  },
  openRecords: openLeading,
  isSetting: true,
});

export const profitShareLookUp = defineLookUp('profitShare', {
  title: ({ ratio }: { readonly ratio: number }) => l10nTranslate('sending_profitShare', { ratio }),
  async find({ ratio }) {
    const profile = await fetchOwnLeaderProfile();
    return profile !== null && toDecimalOrZero(profile.profitShareRatio).eq(ratio);
  },
  openRecords: openLeading,
  isSetting: true,
});

interface RemovedFollower {
  readonly leaderUid: string;
  readonly followerUid: string;
  /** Name of the follower. */
  readonly shown?: string;
}

export const removedFollowerLookUp = defineLookUp('followerRemoved', {
  title: ({ shown }: RemovedFollower) => titleWith(l10nTranslate('sending_followerRemoved'), shown),
  async find({ leaderUid, followerUid }) {
    const followers = await fetchAllRecords(followersSource(leaderUid));
    return followers.every(({ uid }) => uid !== followerUid);
  },
  openRecords: openLeading,
  isSetting: true,
});

import { queryOptions } from '@tanstack/react-query';
import { pagedRecordsQuery, type RecordSource } from '@/data/paging';
import { deviceTime } from '@/data/security';
import {
  decimalOrNull,
  integerOrNull,
  integerZeroIfMissing,
  lenientList,
  optionalRecord,
  type Reader,
  record,
  textOrEmpty,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { readInvitationReward } from './InvitationReward';

const ROOT = '/spot/api/invitation';

const readConfiguredRules = record({
  needAuth: integerOrNull,
  sendType: integerZeroIfMissing,
  registeredUserRewardAmount: decimalOrNull,
  invitationUserRewardAmount: decimalOrNull,
  invitationLevelOneRewardAmount: decimalOrNull,
  invitationLevelTwoRewardAmount: decimalOrNull,
  registeredUserRewardAmountStr: textOrEmpty,
  invitationUserRewardAmountStr: textOrEmpty,
  invitationLevelOneRewardAmountStr: textOrEmpty,
  invitationLevelTwoRewardAmountStr: textOrEmpty,
  rewardCoin: textOrEmpty,
  depositSymbol: textOrEmpty,
  depositAmount: decimalOrNull,
  tradeSymbol: textOrEmpty,
  tradeType: integerOrNull,
  tradeAmount: decimalOrNull,
  activityDays: integerOrNull,
});

export type InvitationRules = ReturnType<typeof readConfiguredRules>;

/** The exchange sends null if no rules are configured. */
export const readRules: Reader<InvitationRules> = (value) =>
  readConfiguredRules(value ?? { activityDays: 90 });

const timeParams = () => ({ uaTime: deviceTime() });

/** Conditions and rewards for invited friends. */
export const rulesQuery = queryOptions({
  queryKey: ['invitations', 'rules'],
  staleTime: 0,
  queryFn: async ({ signal }) =>
    dataOrThrow(
      await post(`${ROOT}/rewardConfig`, { body: timeParams(), read: readRules, signal }),
    ),
});

const readRankedUser = record({ rewardUid: textOrEmpty, totalRewardAmount: textOrEmpty });

/** Not paged: the exchange sends the whole ranking in one response. */
export const rankingQuery = queryOptions({
  queryKey: ['invitations', 'ranking'],
  staleTime: 0,
  queryFn: async ({ signal }) => {
    const read = optionalRecord({ list: lenientList(readRankedUser) });
    const response = await post(`${ROOT}/rewardRankingList`, { body: timeParams(), read, signal });
    return dataOrThrow(response).list.map((user, index) => ({ ...user, place: index + 1 }));
  },
});

const PAGED_LIST = {
  request: ({ page, size }) => ({ body: { page, pageSize: size, ...timeParams() } }),
  firstPage: 0,
  size: 30,
} satisfies Partial<RecordSource<never>>;

const readInvitation = record({
  levelZeroRegisterUid: textOrEmpty,
  levelZeroRegisterAccount: textOrEmpty,
  levelOneInvitationUid: textOrEmpty,
  levelOneInvitationAccount: textOrEmpty,
  levelStr: textOrEmpty,
  registerTime: integerOrNull,
});

export type Invitation = ReturnType<typeof readInvitation>;

export const invitationId = ({ levelZeroRegisterUid }: Invitation) => levelZeroRegisterUid;

export const invitationsQuery = pagedRecordsQuery({
  queryKey: ['invitations', 'friends'],
  idOf: invitationId,
  path: `${ROOT}/myInvitations`,
  ...PAGED_LIST,
  listField: 'invitationList',
  read: readInvitation,
});

export const invitationRewardsQuery = pagedRecordsQuery({
  queryKey: ['invitations', 'rewards'],
  path: `${ROOT}/myInvitationRewards`,
  ...PAGED_LIST,
  listField: 'rewardList',
  countField: 'count',
  isCountOfPage: true,
  read: readInvitationReward,
});

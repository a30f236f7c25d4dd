import { queryOptions } from '@tanstack/react-query';
import { pagedRecordsQuery, type RecordSource } from '@/data/paging';
import { deviceTime } from '@/data/security';
import {
  decimalOrNull,
  integerOrNull,
  integerOrZero,
  lenientList,
  optionalRecord,
  type Reader,
  record,
  textOrEmpty,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { readReward } from './Reward';

const ROOT = '/spot/api/invitation';

const readSetRules = record({
  needAuth: integerOrNull,
  sendType: integerOrZero,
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

export type InvitationRules = ReturnType<typeof readSetRules>;

/** The exchange sends null if no rules are configured. */
export const readRules: Reader<InvitationRules> = (value) =>
  readSetRules(value ?? { activityDays: 90 });

const now = () => ({ uaTime: deviceTime() });

/** Conditions and rewards for invited friends. */
export const rulesQuery = queryOptions({
  queryKey: ['invitations', 'rules'],
  staleTime: 0,
  queryFn: async ({ signal }) =>
    dataOrThrow(await post(`${ROOT}/rewardConfig`, { body: now(), read: readRules, signal })),
});

const readRanked = record({ rewardUid: textOrEmpty, totalRewardAmount: textOrEmpty });

/** Not paged: the exchange sends the whole ranking in one response. */
export const rankingQuery = queryOptions({
  queryKey: ['invitations', 'ranking'],
  staleTime: 0,
  queryFn: async ({ signal }) => {
    const read = optionalRecord({ list: lenientList(readRanked) });
    const answer = await post(`${ROOT}/rewardRankingList`, { body: now(), read, signal });
    return dataOrThrow(answer).list.map((ranked, index) => ({ ...ranked, place: index + 1 }));
  },
});

const LISTS = {
  request: ({ page, size }) => ({ body: { page, pageSize: size, ...now() } }),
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
  ...LISTS,
  list: 'invitationList',
  read: readInvitation,
});

export const invitationRewardsQuery = pagedRecordsQuery({
  queryKey: ['invitations', 'rewards'],
  path: `${ROOT}/myInvitationRewards`,
  ...LISTS,
  list: 'rewardList',
  count: 'count',
  isCountOfPage: true,
  read: readReward,
});

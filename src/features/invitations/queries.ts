import { queryOptions } from '@tanstack/react-query';
import { pagedQuery } from '@/data/paging';
import { formatDate } from '@/lib/dates';
import {
  anything,
  decimalOrNull,
  integer,
  integerOrNull,
  lenientList,
  list,
  orElse,
  record,
  textForm,
  textOrEmpty,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { type Reward, readRewards } from './Reward';

const ROOT = '/spot/api/invitation';
const SIZE = 30;

const pictures = record({
  headingText: textOrEmpty,
  posterOneImg: textOrEmpty,
  posterTwoImg: textOrEmpty,
});

const readOverview = record({
  config: pictures,
  inviteUrl: textOrEmpty,
  inviteCode: textOrEmpty,
  inviteUserDirectCount: integerOrNull,
  inviteUserSubOneCount: integerOrNull,
  inviteUserSubTwoCount: integerOrNull,
  inviteRewardUsdtSum: decimalOrNull,
  topReferrerRewardAmount: decimalOrNull,
});

export type Overview = ReturnType<typeof readOverview>;

/** The user's code and link, and what has come of them. */
export const overviewQuery = queryOptions({
  queryKey: ['invitations', 'overview'],
  staleTime: 0,
  queryFn: async ({ signal }) =>
    dataOrThrow(await post(`${ROOT}/publicConfig`, { body: {}, read: readOverview, signal })),
});

const readRules = record({
  needAuth: integerOrNull,
  sendType: integerOrNull,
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
  activityDays: integer,
});

export type Rules = ReturnType<typeof readRules>;

const now = () => ({ uaTime: formatDate(Date.now()) });

/** What a friend has to do, and what it brings, as configured now. */
export const rulesQuery = queryOptions({
  queryKey: ['invitations', 'rules'],
  staleTime: 0,
  queryFn: async ({ signal }) =>
    dataOrThrow(await post(`${ROOT}/rewardConfig`, { body: now(), read: readRules, signal })),
});

const readRanked = record({ rewardUid: textOrEmpty, totalRewardAmount: textOrEmpty });

/** All in one answer. */
export const rankingQuery = queryOptions({
  queryKey: ['invitations', 'ranking'],
  staleTime: 0,
  queryFn: async ({ signal }) => {
    const read = record({ list: lenientList(readRanked) });
    const answer = await post(`${ROOT}/rewardRankingList`, { body: now(), read, signal });
    return dataOrThrow(answer).list.map((ranked, index) => ({ ...ranked, place: index + 1 }));
  },
});

/** Of both lists: pages count from 0. */
async function fetchPage(path: string, name: string, page: number, signal: AbortSignal) {
  const read = record<Record<string, unknown>>({
    [name]: list(anything),
    count: orElse(integer, 0),
  });
  const body = { page, pageSize: SIZE, ...now() };
  const data = dataOrThrow(await post(`${ROOT}/${path}`, { body, read, signal }));
  const records = data[name] as unknown[];
  return {
    records,
    count: data.count as number,
    nextPage: records.length === SIZE ? page + 1 : null,
  };
}

const readInvitation = record({
  levelZeroRegisterUid: textForm,
  levelZeroRegisterAccount: textOrEmpty,
  levelOneInvitationUid: textOrEmpty,
  levelOneInvitationAccount: textOrEmpty,
  levelStr: textOrEmpty,
  registerTime: integer,
});

export type Invitation = ReturnType<typeof readInvitation>;

export const invitationId = ({ levelZeroRegisterUid }: Invitation) => levelZeroRegisterUid;

export const invitationPages = pagedQuery({
  queryKey: ['invitations', 'friends'],
  firstPage: 0,
  idOf: invitationId,
  staleTime: 0,
  load: async (page, signal) => {
    const path = 'myInvitations';
    const { records, nextPage } = await fetchPage(path, 'invitationList', page, signal);
    return { items: lenientList(readInvitation)(records), nextPage };
  },
});

export const rewardPages = pagedQuery({
  queryKey: ['invitations', 'rewards'],
  firstPage: 0,
  idOf: ({ place }: Reward) => place,
  staleTime: 0,
  load: async (page, signal) => {
    const path = 'myInvitationRewards';
    const { records, count, nextPage } = await fetchPage(path, 'rewardList', page, signal);
    return { items: readRewards(records, count - page * SIZE), nextPage };
  },
});

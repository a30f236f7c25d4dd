import { queryOptions } from '@tanstack/react-query';
import { decimalOrZero, integerOrZero, optionalRecord, record, textOrEmpty } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';

/** Without them the page has pictures of its own. */
const pictures = optionalRecord({
  headingText: textOrEmpty,
  posterOneImg: textOrEmpty,
  posterTwoImg: textOrEmpty,
});

const readOverview = record({
  config: pictures,
  inviteUrl: textOrEmpty,
  inviteCode: textOrEmpty,
  inviteUserDirectCount: integerOrZero,
  inviteUserSubOneCount: integerOrZero,
  inviteUserSubTwoCount: integerOrZero,
  inviteRewardUsdtSum: decimalOrZero,
  topReferrerRewardAmount: decimalOrZero,
});

export type InvitationOverview = ReturnType<typeof readOverview>;

/** The user's code and link, and what has come of them. */
export const invitationOverview = queryOptions({
  queryKey: ['invitations', 'overview'],
  staleTime: 0,
  queryFn: async ({ signal }) =>
    dataOrThrow(
      await post('/spot/api/invitation/publicConfig', { body: {}, read: readOverview, signal }),
    ),
});

import { queryOptions } from '@tanstack/react-query';
import {
  decimalZeroIfMissing,
  integerZeroIfMissing,
  optionalRecord,
  record,
  textOrEmpty,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';

/** The page shows its own pictures if the exchange sends none. */
const readPageConfig = optionalRecord({
  headingText: textOrEmpty,
  posterOneImg: textOrEmpty,
  posterTwoImg: textOrEmpty,
});

const readOverview = record({
  config: readPageConfig,
  inviteUrl: textOrEmpty,
  inviteCode: textOrEmpty,
  inviteUserDirectCount: integerZeroIfMissing,
  inviteUserSubOneCount: integerZeroIfMissing,
  inviteUserSubTwoCount: integerZeroIfMissing,
  inviteRewardUsdtSum: decimalZeroIfMissing,
  topReferrerRewardAmount: decimalZeroIfMissing,
});

export type InvitationOverview = ReturnType<typeof readOverview>;

/** The user's invitation code and link, with the number of invited users and the rewards. */
export const invitationOverviewQuery = queryOptions({
  queryKey: ['invitations', 'overview'],
  staleTime: 0,
  queryFn: async ({ signal }) =>
    dataOrThrow(
      await post('/spot/api/invitation/publicConfig', { body: {}, read: readOverview, signal }),
    ),
});

import { queryOptions } from '@tanstack/react-query';
import { integer, list, optional, orElse, record } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';

const readRecords = list(record({ status: orElse(optional(integer), null) }));

export type IdentityRecords = ReturnType<typeof readRecords>;

/** The levels of the identity check and how far the user has come with each. */
export const identityRecordsQuery = queryOptions({
  queryKey: ['identityRecords'],
  queryFn: async ({ signal }) =>
    dataOrThrow(
      await post('/spot/api/sumsub/getAuthRecord', { body: {}, read: readRecords, signal }),
      [],
    ),
});

const PASSED = 1;

/** The second one is the basic level. */
export const hasPassedIdentity = (records: IdentityRecords): boolean =>
  records[1]?.status === PASSED;

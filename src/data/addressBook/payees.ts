import { queryOptions } from '@tanstack/react-query';
import { everyRecord, pagedRecordsQuery, type RecordSource } from '@/data/paging';
import { anything } from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';
import {
  type ContactKind,
  fullAccountName,
  type KnownPayee,
  keyOfPayee,
  readRecentPayees,
  readSavedPayee,
  unwrapPayees,
} from './KnownPayee';

const SAVED = ['savedPayees'];
const RECENT = ['recentPayees'];
export const PAYEE_KEY = ['payee'];

/** For `resetQueries` after a change. Includes both lists and the queries for single users. */
export const payeeQueryFilters = [SAVED, RECENT, PAYEE_KEY].map((queryKey) => ({ queryKey }));

export const savedPayeesSource: RecordSource<KnownPayee> = {
  path: '/spot/api/inner_address/list',
  request: ({ page, size }) => ({ query: { pageNum: page, pageSize: size } }),
  unwrap: unwrapPayees,
  listField: 'records',
  countField: 'total',
  read: readSavedPayee,
  size: 30,
};

/** For `usePagedList`. */
export const savedPayeePages = pagedRecordsQuery({
  queryKey: SAVED,
  idOf: keyOfPayee,
  ...savedPayeesSource,
});

/** Loads the current state of a saved payee. Null if the payee was deleted. */
export const savedPayeeQuery = (id: string) =>
  queryOptions({
    queryKey: [...SAVED, id],
    queryFn: async ({ signal }): Promise<KnownPayee | null> => {
      for await (const payee of everyRecord(savedPayeesSource, { signal })) {
        if (payee.id === id) return payee;
      }
      return null;
    },
  });

export const RECENT_PAYEES_PATH = '/spot/api/inner_transfer/recent_withdraw';

export const recentPayeesQuery = queryOptions({
  queryKey: RECENT,
  staleTime: 0,
  queryFn: ({ signal }) => fetchRecentPayees(signal),
});

export async function fetchRecentPayees(signal?: AbortSignal) {
  const request = { read: readRecentPayees, ...(signal && { signal }) };
  return dataOrThrow(await get(`${RECENT_PAYEES_PATH}_list`, request), []);
}

/** Returns the `accountType` for requests: whether a payee is identified by email, phone or UID. */
export const accountTypeOf = (kind: ContactKind): string => (kind === 'phone' ? 'mobile' : kind);

/** Asks the exchange whether the user may pay this payee. Sent right before the confirmation. */
export const requestPaymentPermission = (payee: Pick<KnownPayee, 'account' | 'dialCode'>) =>
  post('/spot/api/inner_transfer/user_auth', {
    body: { transferUid: fullAccountName(payee) },
    read: anything,
  });

import { queryOptions } from '@tanstack/react-query';
import { everyRecord, type RecordSource, recordPages } from '@/data/paging';
import { anything } from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';
import {
  type ContactKind,
  type KnownPayee,
  keyOfPayee,
  namedPayee,
  readRecentPayees,
  readSavedPayee,
  unfoldPayees,
} from './KnownPayee';

const SAVED = ['savedPayees'];
const RECENT = ['recentPayees'];
export const PAYEE = ['payee'];

/** For `resetQueries` after a change: both lists, and what is known of single users. */
export const payeeLists = [SAVED, RECENT, PAYEE].map((queryKey) => ({ queryKey }));

export const savedSource: RecordSource<KnownPayee> = {
  path: '/spot/api/inner_address/list',
  ask: ({ page, size }) => ({ query: { pageNum: page, pageSize: size } }),
  unfold: unfoldPayees,
  list: 'records',
  count: 'total',
  read: readSavedPayee,
  size: 30,
};

/** For `usePagedList`. */
export const savedPayees = recordPages({ queryKey: SAVED, idOf: keyOfPayee, ...savedSource });

/** One of them, as it is now; null once it is gone. */
export const savedPayeeQuery = (id: string) =>
  queryOptions({
    queryKey: [...SAVED, id],
    queryFn: async ({ signal }): Promise<KnownPayee | null> => {
      for await (const payee of everyRecord(savedSource, { signal })) {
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

/** The exchange's names of the ways in which a user is named. */
export const sentKind = (kind: ContactKind): string => (kind === 'phone' ? 'mobile' : kind);

/** Whether the exchange lets this user be paid: asked right before the confirmation. */
export const admitPayee = (payee: Pick<KnownPayee, 'account' | 'dialCode'>) =>
  post('/spot/api/inner_transfer/user_auth', {
    body: { transferUid: namedPayee(payee) },
    read: anything,
  });

import { queryOptions } from '@tanstack/react-query';
import { fetchRecords, type RecordSource, recordPages } from '@/data/paging';
import { anything } from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';
import { sentId } from './addresses';
import { foundIfLost } from './foundIfLost';
import {
  type ContactKind,
  type KnownPayee,
  namedPayee,
  readRecentPayees,
  readSavedPayee,
  unfoldPayees,
} from './KnownPayee';

const SAVED = ['savedPayees'];
const RECENT = ['recentPayees'];
export const PAYEE = ['payee'];

/** For `invalidateQueries` after a change: both lists, and what is known of single users. */
export const payeeLists = [SAVED, RECENT, PAYEE].map((queryKey) => ({ queryKey }));

const savedSource: RecordSource<KnownPayee> = {
  path: '/spot/api/inner_address/list',
  ask: ({ page, size }) => ({ query: { pageNum: page, pageSize: size } }),
  unfold: unfoldPayees,
  list: 'records',
  count: 'total',
  read: readSavedPayee,
  size: 30,
};

/** For `usePagedList`. */
export const savedPayees = recordPages({ queryKey: SAVED, idOf: ({ id }) => id, ...savedSource });

const RECENT_PATH = '/spot/api/inner_transfer/recent_withdraw';

export const recentPayeesQuery = queryOptions({
  queryKey: RECENT,
  staleTime: 0,
  queryFn: async ({ signal }) =>
    dataOrThrow(await get(`${RECENT_PATH}_list`, { read: readRecentPayees, signal }), []),
});

interface PayeeEntry {
  readonly kind: ContactKind;
  readonly account: string;
  readonly dialCode: string;
  readonly remark: string;
  readonly isTrusted: boolean;
}

type Proof = Readonly<Record<string, string | number>>;

/** The exchange's names of the ways in which a user is named. */
export const sentKind = (kind: ContactKind): string => (kind === 'phone' ? 'mobile' : kind);

async function isSaved(entry: PayeeEntry): Promise<boolean> {
  const { items } = await fetchRecords(savedSource);
  return items.some((one) => namedPayee(one) === namedPayee(entry));
}

/** Without an id it is a new one. */
export async function savePayee(id: string | null, entry: PayeeEntry, proof: Proof) {
  const path = id === null ? '/spot/api/inner_address/add' : '/spot/api/inner_address/update';
  const result = await post(path, {
    body: {
      ...(id !== null && { id: sentId(id) }),
      account: namedPayee(entry),
      accountType: sentKind(entry.kind),
      trusted: entry.isTrusted,
      sort: 0,
      remark: entry.remark,
      ...proof,
    },
    read: anything,
  });
  return id === null ? foundIfLost(result, () => isSaved(entry)) : result;
}

/** Whether the exchange lets this user be paid: asked right before the confirmation. */
export const admitPayee = (payee: Pick<KnownPayee, 'account' | 'dialCode'>) =>
  post('/spot/api/inner_transfer/user_auth', {
    body: { transferUid: namedPayee(payee) },
    read: anything,
  });

export const deleteSavedPayee = (id: string, proof: Proof = {}) =>
  post('/spot/api/inner_address/delete', { body: { id: sentId(id), ...proof }, read: anything });

export const deleteRecentPayee = (id: string) =>
  post(`${RECENT_PATH}/delete`, { query: { id }, read: anything });

export const renameRecentPayee = (id: string, remark: string) =>
  post(`${RECENT_PATH}/edit`, { body: { id: sentId(id), remark }, read: anything });

import { queryOptions } from '@tanstack/react-query';
import { numberedPage, pagedQuery } from '@/data/paging';
import { anything } from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';
import { sentId } from './addresses';
import { foundIfLost } from './foundIfLost';
import {
  type ContactKind,
  type KnownPayee,
  namedPayee,
  readPayeePage,
  readRecentPayees,
} from './KnownPayee';

const SIZE = 30;
const SAVED_PATH = '/spot/api/inner_address/list';
const SAVED = ['savedPayees'];
const RECENT = ['recentPayees'];
export const PAYEE = ['payee'];

/** For `invalidateQueries` after a change: both lists, and what is known of single users. */
export const payeeLists = [SAVED, RECENT, PAYEE].map((queryKey) => ({ queryKey }));

/** For `usePagedList`. */
export const savedPayees = pagedQuery<KnownPayee>({
  queryKey: SAVED,
  firstPage: 1,
  idOf: ({ id }) => id,
  staleTime: 0,
  async load(pageNum, signal) {
    const query = { pageNum, pageSize: SIZE };
    const { records, total } = dataOrThrow(
      await get(SAVED_PATH, { query, read: readPayeePage, signal }),
    );
    return numberedPage(records, { page: pageNum, size: SIZE, ...(total !== null && { total }) });
  },
});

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
  const query = { pageNum: 1, pageSize: SIZE };
  const { data } = await get(SAVED_PATH, { query, read: readPayeePage });
  return data?.records.some((one) => namedPayee(one) === namedPayee(entry)) ?? false;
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

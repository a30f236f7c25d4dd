import { queryOptions } from '@tanstack/react-query';
import { fetchRecords, pagedRecordsQuery, type RecordSource } from '@/data/paging';
import { persistedQuery } from '@/data/persisted';
import { get } from '@/net/http';
import type { LocaleTag } from '@/texts';
import { type Notice, readNotice, readNotices } from './Notice';

const FRESH_TIME_MS = 60_000;

const noticeSource: RecordSource<Notice> = {
  path: '/operations/api/notice/config/list',
  request: ({ page, size }) => ({ query: { pageSize: size, current: page } }),
  listField: 'records',
  read: readNotice,
  size: 30,
};

const NEWEST_COUNT = 5;

const fetchNewest = async () => (await fetchRecords(noticeSource, { size: NEWEST_COUNT })).items;

/** Latest announcements, in the user's language. */
export const newestNoticesQuery = (locale: LocaleTag) =>
  queryOptions({
    queryKey: ['notices', 'newest', locale],
    ...persistedQuery(`home_notices_${locale}`, readNotices, fetchNewest),
    staleTime: FRESH_TIME_MS,
  });

export const noticePagesQuery = pagedRecordsQuery({
  queryKey: ['notices', 'pages'],
  idOf: ({ id }) => id,
  ...noticeSource,
});

/** Returns null if the notice doesn't exist or can't be loaded. */
export async function fetchNotice(id: string): Promise<Notice | null> {
  const { data } = await get(`/operations/api/notice/${id}`, { read: readNotices });
  return data?.find((notice) => notice.id === id) ?? null;
}

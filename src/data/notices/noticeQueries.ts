import { queryOptions } from '@tanstack/react-query';
import { numberedPage, pagedQuery } from '@/data/paging';
import { rememberedQuery } from '@/data/remembered';
import { dataOrThrow, get } from '@/net/http';
import type { LocaleTag } from '@/texts';
import { type Notice, readNoticePage, readNotices } from './Notice';

const FRESH_TIME = 60_000;

async function fetchNotices(page: number, size: number, signal?: AbortSignal) {
  const answer = await get('/operations/api/notice/config/list', {
    query: { pageSize: size, current: page },
    read: readNoticePage,
    signal,
  });
  return dataOrThrow(answer, { records: [] }).records;
}

const NEWEST = 5;

/** The last few announcements, in the user's language. */
export const newestNoticesQuery = (locale: LocaleTag) =>
  queryOptions({
    queryKey: ['notices', 'newest', locale],
    ...rememberedQuery(`home_notices_${locale}`, readNotices, () => fetchNotices(1, NEWEST)),
    staleTime: FRESH_TIME,
  });

const PAGE_SIZE = 30;

export const noticePagesQuery = pagedQuery({
  queryKey: ['notices', 'pages'],
  firstPage: 1,
  idOf: (notice: Notice) => notice.id ?? notice.title,
  load: async (page, signal) =>
    numberedPage(await fetchNotices(page, PAGE_SIZE, signal), { page, size: PAGE_SIZE }),
});

/** Null when there is no such notice, or it can't be had now. */
export async function fetchNotice(id: number): Promise<Notice | null> {
  const { data } = await get(`/operations/api/notice/${id}`, { read: readNotices });
  return data?.find((notice) => notice.id === id) ?? null;
}

import { queryOptions } from '@tanstack/react-query';
import { integer, record } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';
import { copyingQueryKey } from '../recordPages';

/** Time of the last update of the copy-trading figures, in milliseconds. */
const readBrief = record({ updateTime: integer });

export const copyingUpdateTimeQuery = queryOptions({
  queryKey: [copyingQueryKey, 'brief'],
  staleTime: 0,
  queryFn: async ({ signal }) =>
    dataOrThrow(await get('/follow/home/brief', { read: readBrief, signal })),
});

import { queryOptions } from '@tanstack/react-query';
import { integer, record } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';
import { copyingKey } from '../recordPages';

/** Of when the figures of copy trading are, in milliseconds. */
const readBrief = record({ updateTime: integer });

export const homeBrief = queryOptions({
  queryKey: [copyingKey, 'brief'],
  staleTime: 0,
  queryFn: async ({ signal }) =>
    dataOrThrow(await get('/follow/home/brief', { read: readBrief, signal })),
});

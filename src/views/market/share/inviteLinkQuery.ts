import { queryOptions } from '@tanstack/react-query';
import { optional, record, text } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';

const readLinks = record({ inviteUrl: optional(text, '') });

/** The link that invites to Tembix in nobody's name. */
export const inviteLinkQuery = queryOptions({
  queryKey: ['inviteLink'],
  async queryFn() {
    const body = { type: '1', timeType: '1', coVersion: '1' };
    const result = await post('/spot/api/app/common/index_v6', { body, read: readLinks });
    return dataOrThrow(result).inviteUrl;
  },
  staleTime: Number.POSITIVE_INFINITY,
});

import { numberedPage, pagedQuery } from '@/data/paging';
import { uaTime } from '@/data/security';
import { integer, lenientList, optional, record, text } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';

const readSignIn = record({
  lgIp: text,
  lgAddress: optional(text, ''),
  lgPlatform: optional(text, 'Android'),
  formatLgInTimeMillis: integer,
});

export type SignIn = ReturnType<typeof readSignIn>;

const readPage = record({ historyLoginList: lenientList(readSignIn) });

const SIZE = 10;

export const signInsQuery = pagedQuery<SignIn>({
  queryKey: ['signIns'],
  firstPage: 1,
  idOf: ({ formatLgInTimeMillis, lgIp }) => `${formatLgInTimeMillis} ${lgIp}`,
  load: async (page, signal) => {
    const { historyLoginList } = await post('/spot/api/security/login_history', {
      body: { page, pageSize: SIZE, uaTime: uaTime() },
      read: readPage,
      signal,
    }).then(dataOrThrow);
    return numberedPage(historyLoginList, { page, size: SIZE });
  },
});

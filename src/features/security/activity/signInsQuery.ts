import { recordPages } from '@/data/paging';
import { uaTime } from '@/data/security';
import { integer, optional, record, text } from '@/lib/read';

const readSignIn = record({
  lgIp: optional(text, '--'),
  lgAddress: optional(text, ''),
  lgPlatform: optional(text, 'Android'),
  formatLgInTimeMillis: integer,
});

export type SignIn = ReturnType<typeof readSignIn>;

export const signInsQuery = recordPages({
  queryKey: ['signIns'],
  path: '/spot/api/security/login_history',
  ask: ({ page, size }) => ({ body: { page, pageSize: size, uaTime: uaTime() } }),
  list: 'historyLoginList',
  read: readSignIn,
  size: 10,
});

/*
 * Defines the paged query for past sign-ins and reads each record, with substitutes for empty
 * fields.
 */
import { pagedRecordsQuery } from '@/data/paging';
import { deviceTime } from '@/data/security';
import { integerOrNull, record, textOrEmpty } from '@/lib/read';

const readSignIn = record({
  lgIp: (value) => textOrEmpty(value) || '--',
  lgAddress: textOrEmpty,
  // An empty platform is shown as Android, whereas an empty address stays empty.
  lgPlatform: (value) => textOrEmpty(value) || 'Android',
  formatLgInTimeMillis: integerOrNull,
});

export type SignIn = ReturnType<typeof readSignIn>;

export const signInsQuery = pagedRecordsQuery({
  queryKey: ['signIns'],
  path: '/spot/api/security/login_history',
  request: ({ page, size }) => ({ body: { page, pageSize: size, uaTime: deviceTime() } }),
  listField: 'historyLoginList',
  read: readSignIn,
  size: 10,
});

import { queryOptions } from '@tanstack/react-query';
import { integer, lenientList, optional, record, text } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';

const readPasskey = record({
  id: optional(integer, 0),
  /** Null until the user gives it one. */
  name: optional(text),
  ctime: optional(text, ''),
  /** By which the device knows it. */
  credentialId: optional(text, ''),
});

export type Passkey = ReturnType<typeof readPasskey>;

const readList = record({ list: optional(lenientList(readPasskey), []) });

export const fetchPasskeys = async () =>
  dataOrThrow(await post('/spot/api/passkey/list', { body: {}, read: readList })).list;

export const passkeysQuery = queryOptions({ queryKey: ['passkeys'], queryFn: fetchPasskeys });

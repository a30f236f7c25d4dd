import { queryOptions } from '@tanstack/react-query';
import {
  lenientList,
  optional,
  optionalRecord,
  record,
  textForm,
  textOrEmpty,
  textOrNull,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';

const readPasskey = record({
  id: optional(textForm, '0'),
  /** Null until the user gives it one. */
  name: textOrNull,
  ctime: textOrEmpty,
  /** By which the device knows it. */
  credentialId: textOrEmpty,
});

export type Passkey = ReturnType<typeof readPasskey>;

/** Who has none may get no list, or nothing at all. */
const readList = optionalRecord({ list: lenientList(readPasskey) });

export const fetchPasskeys = async () =>
  dataOrThrow(await post('/spot/api/passkey/list', { body: {}, read: readList }), { list: [] })
    .list;

export const passkeysQuery = queryOptions({ queryKey: ['passkeys'], queryFn: fetchPasskeys });

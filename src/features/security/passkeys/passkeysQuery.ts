import { queryOptions } from '@tanstack/react-query';
import {
  lenientList,
  optional,
  optionalRecord,
  record,
  scalarText,
  textOrEmpty,
  textOrNull,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';

const readPasskey = record({
  id: optional(scalarText, '0'),
  /** Null until the user names the passkey. */
  name: textOrNull,
  ctime: textOrEmpty,
  /** ID under which the user's device stores the passkey. */
  credentialId: textOrEmpty,
});

export type Passkey = ReturnType<typeof readPasskey>;

/**
 * For users without passkeys, the exchange may send no list, or null instead of the whole object.
 */
const readList = optionalRecord({ list: lenientList(readPasskey) });

export const fetchPasskeys = async () =>
  dataOrThrow(await post('/spot/api/passkey/list', { body: {}, read: readList }), { list: [] })
    .list;

export const passkeysQuery = queryOptions({ queryKey: ['passkeys'], queryFn: fetchPasskeys });

import { queryOptions } from '@tanstack/react-query';
import {
  flag,
  integer,
  lenientList,
  list,
  orElse,
  record,
  text,
  textOrEmpty,
  textOrNull,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';

/** Account of another service, such as Google. The exchange also lists services without a link. */
const readLinkedAccount = record({
  thirdLoginType: text,
  /** Whether the account is linked. Null if the exchange doesn't send it. */
  binding: orElse(flag, null),
  title: textOrNull,
  account: (value) => textOrEmpty(value) || '--',
});

export type LinkedAccount = ReturnType<typeof readLinkedAccount>;

export const fetchLinkedAccounts = () =>
  post('/customer/api/user/bind/account', { body: {}, read: lenientList(readLinkedAccount) }).then(
    (response) => dataOrThrow(response, []),
  );

export const linkedAccountsQuery = queryOptions({
  queryKey: ['linkedAccounts'],
  queryFn: fetchLinkedAccounts,
});

/** Purpose of the codes, if the exchange doesn't send it. */
const DEFAULT_OPERATION_TYPE = 81;

const readAcceptedVerifications = record({
  verifyType: list(text),
  emailVerifyType: orElse(integer, DEFAULT_OPERATION_TYPE),
  smsVerifyType: orElse(integer, DEFAULT_OPERATION_TYPE),
});

export type AcceptedVerifications = ReturnType<typeof readAcceptedVerifications>;

/** Loads the kinds of verification that the exchange accepts for linking and unlinking. */
export const requestAcceptedVerifications = () =>
  post('/customer/api/user/verify/type', { body: {}, read: readAcceptedVerifications });

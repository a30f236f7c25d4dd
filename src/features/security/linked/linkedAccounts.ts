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

const readLinked = record({
  thirdLoginType: text,
  /** Null if the exchange doesn't send it. */
  binding: orElse(flag, null),
  title: textOrNull,
  account: (value) => textOrEmpty(value) || '--',
});

export type LinkedAccount = ReturnType<typeof readLinked>;

export const fetchLinkedAccounts = () =>
  post('/customer/api/user/bind/account', { body: {}, read: lenientList(readLinked) }).then(
    (answer) => dataOrThrow(answer, []),
  );

export const linkedAccountsQuery = queryOptions({
  queryKey: ['linkedAccounts'],
  queryFn: fetchLinkedAccounts,
});

const CODE_PURPOSE = 81;

const readAccepted = record({
  verifyType: list(text),
  emailVerifyType: orElse(integer, CODE_PURPOSE),
  smsVerifyType: orElse(integer, CODE_PURPOSE),
});

export type AcceptedVerifications = ReturnType<typeof readAccepted>;

/** Loads the kinds of verification that the exchange accepts for linking and unlinking. */
export const requestAcceptedVerifications = () =>
  post('/customer/api/user/verify/type', { body: {}, read: readAccepted });

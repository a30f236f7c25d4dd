import { queryOptions } from '@tanstack/react-query';
import { EMAIL_PATTERN } from '@/data/auth';
import { idOrEmpty, optionalRecord, textOrEmpty } from '@/lib/read';
import { fitsMask } from '@/lib/text/fitsMask';
import { dataOrThrow, get, isUndecided, RequestError, shortCacheTime } from '@/net/http';
import { currentSession } from '@/session';
import { type ContactKind, fullAccountName } from './KnownPayee';
import { PAYEE_KEY } from './payees';

/** A response without data means that no user was found. */
const readUser = optionalRecord({
  /** Empty if the exchange sends none. */
  uid: idOrEmpty,
  email: textOrEmpty,
  mobileNumber: textOrEmpty,
  nickname: textOrEmpty,
  avatarUrl: textOrEmpty,
});

type FoundUser = ReturnType<typeof readUser>;

/** Account name that the user has typed to find another user. */
export interface PayeeContact {
  readonly kind: ContactKind;
  readonly account: string;
  /** Empty if none is selected yet, and for UIDs and email addresses. */
  readonly dialCode: string;
}

const FORMATS = {
  uid: /^\d{1,10}$/,
  phone: /^\+?\d{1,15}$/,
  email: EMAIL_PATTERN,
};

export const isValidContact = ({ kind, account }: PayeeContact): boolean =>
  FORMATS[kind].test(account);

/**
 * Returns whether the exchange has found the user by the type of account name that was typed. The
 * same number can be one user's UID and another one's phone number.
 */
function matchesContact(user: FoundUser, contact: PayeeContact): boolean {
  const { kind, account } = contact;
  if (kind === 'uid') return user.uid === account;
  return ![account, fullAccountName(contact)].some((name) => name.replace('+', '') === user.uid);
}

const isEmptyUser = (user: FoundUser) => Object.values(user).every((value) => value === '');

export type PayeeSearchResult =
  { readonly user: FoundUser; readonly isSelf: boolean } | { readonly user: null };

/**
 * Returns whether the exchange itself has refused the request. False if the response is missing or
 * the request was blocked.
 */
const isRefusal = (error: unknown) => error instanceof RequestError && !isUndecided(error);

/**
 * Finds the user with the typed account name. Fails if the response is missing, so that the request
 * is repeated.
 */
export const payeeSearchQuery = (contact: PayeeContact) =>
  queryOptions({
    ...shortCacheTime,
    queryKey: [...PAYEE_KEY, contact],
    queryFn: async ({ signal }): Promise<PayeeSearchResult> => {
      const query = { transferUid: fullAccountName(contact) };
      const path = '/spot/api/inner_address/query_user';
      try {
        const found = dataOrThrow(await get(path, { query, read: readUser, signal }));
        // The response to a search by UID may lack the UID. Add it, unless the exchange has found
        // the user by their phone number.
        const isFoundByUid =
          contact.kind === 'uid' && !fitsMask(contact.account, found.mobileNumber);
        const user = isFoundByUid && !found.uid ? { ...found, uid: contact.account } : found;
        if (isEmptyUser(found) || !matchesContact(user, contact)) return { user: null };
        return { user, isSelf: user.uid === currentSession().uid };
      } catch (error) {
        if (isRefusal(error)) return { user: null };
        throw error;
      }
    },
  });

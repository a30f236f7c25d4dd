import { queryOptions } from '@tanstack/react-query';
import { EMAIL_ADDRESS } from '@/data/auth';
import { idOrEmpty, optionalRecord, textOrEmpty } from '@/lib/read';
import { fitsMask } from '@/lib/text/fitsMask';
import { dataOrThrow, get, isUnanswered, RequestError, soonForgotten } from '@/net/http';
import { currentSession } from '@/session';
import { type ContactKind, namedPayee } from './KnownPayee';
import { PAYEE } from './payees';

/** Without data it is nobody. */
const readUser = optionalRecord({
  /** Empty where the exchange names none. */
  uid: idOrEmpty,
  email: textOrEmpty,
  mobileNumber: textOrEmpty,
  nickname: textOrEmpty,
  avatarUrl: textOrEmpty,
});

type FoundUser = ReturnType<typeof readUser>;

/** What was typed to name another user. */
export interface Contact {
  readonly kind: ContactKind;
  readonly account: string;
  /** Empty while none is chosen, and for what isn't a phone number. */
  readonly dialCode: string;
}

const SHAPES = {
  uid: /^\d{1,10}$/,
  phone: /^\+?\d{1,15}$/,
  email: EMAIL_ADDRESS,
};

export const isWellFormed = ({ kind, account }: Contact): boolean => SHAPES[kind].test(account);

/** One number can be a UID and a phone number: only who is named in the way that was typed counts. */
function isNamedBy(user: FoundUser, contact: Contact): boolean {
  const { kind, account } = contact;
  if (kind === 'uid') return user.uid === account;
  return ![account, namedPayee(contact)].some((named) => named.replace('+', '') === user.uid);
}

const isNobody = (user: FoundUser) => Object.values(user).every((value) => value === '');

export type PayeeAnswer =
  { readonly user: FoundUser; readonly isSelf: boolean } | { readonly user: null };

/** The exchange's own answers, not a lost one, nor a block. */
const isRefusal = (error: unknown) => error instanceof RequestError && !isUnanswered(error);

/** Who that is, for exactly what was typed. A lost answer is no answer: it fails and is asked again. */
export const payeeQuery = (contact: Contact) =>
  queryOptions({
    ...soonForgotten,
    queryKey: [...PAYEE, contact],
    queryFn: async ({ signal }): Promise<PayeeAnswer> => {
      const query = { transferUid: namedPayee(contact) };
      const path = '/spot/api/inner_address/query_user';
      try {
        const sent = dataOrThrow(await get(path, { query, read: readUser, signal }));
        // Who was asked for by his UID may come without it, unless it is his phone number that was found.
        const isMeant = contact.kind === 'uid' && !fitsMask(contact.account, sent.mobileNumber);
        const user = isMeant && !sent.uid ? { ...sent, uid: contact.account } : sent;
        if (isNobody(sent) || !isNamedBy(user, contact)) return { user: null };
        return { user, isSelf: user.uid === currentSession().uid };
      } catch (error) {
        if (isRefusal(error)) return { user: null };
        throw error;
      }
    },
  });

import { parseDateTime } from '@/lib/dates';
import {
  anything,
  dictionary,
  flagOrFalse,
  idOrEmpty,
  keyInList,
  lenientList,
  orElse,
  type Reader,
  record,
  textOrEmpty,
} from '@/lib/read';

/** Type of the account name that identifies a user. */
export type ContactKind = 'uid' | 'email' | 'phone';

/** Another user of the exchange whom this user has saved, or has recently paid. */
export interface KnownPayee {
  /** Empty if the exchange sends none. Such an entry can't be changed. */
  readonly id: string;
  /** Position in its list. Identifies entries without an ID. */
  readonly place: number;
  readonly isRecent: boolean;
  /** Empty if the exchange sends none. */
  readonly uid: string;
  readonly kind: ContactKind;
  /** Email address, UID, or phone number without the dial code. */
  readonly account: string;
  readonly dialCode: string;
  readonly nickname: string;
  readonly avatarUrl: string;
  readonly remark: string;
  readonly isTrusted: boolean;
  /**
   * Whether the account name no longer belongs to this user. Its new owner mustn't be paid by
   * mistake.
   */
  readonly hasChanged: boolean;
}

const KINDS: Readonly<Record<string, ContactKind>> = {
  email: 'email',
  phone: 'phone',
  mobile: 'phone',
};

/** Reads a text. The exchange sends `placeholder` instead of an empty one. */
const emptyIf =
  (placeholder: string): Reader<string> =>
  (value) => {
    const text = textOrEmpty(value).trim();
    return text === placeholder ? '' : text;
  };

const sharedFields = {
  id: idOrEmpty,
  account: textOrEmpty,
  accountType: textOrEmpty,
  countryCode: emptyIf('--'),
  nickname: textOrEmpty,
  avatarUrl: textOrEmpty,
  remark: textOrEmpty,
  /** Payments to trusted users need no verification, so only `true` counts. */
  trusted: (value: unknown) => value === true,
  accountChanged: flagOrFalse,
};

type SharedFields = {
  readonly [Name in keyof typeof sharedFields]: ReturnType<(typeof sharedFields)[Name]>;
};

function toKnownPayee(
  fields: SharedFields,
  { uid, place, isRecent }: Pick<KnownPayee, 'uid' | 'place' | 'isRecent'>,
): KnownPayee {
  const { accountType, account, countryCode, trusted, accountChanged, ...rest } = fields;
  const kind = KINDS[accountType.toLowerCase()] ?? 'uid';
  const dialCode = kind === 'phone' ? countryCode : '';
  return {
    id: rest.id,
    place,
    isRecent,
    uid,
    kind,
    account: account.startsWith(dialCode) ? account.slice(dialCode.length) : account,
    dialCode,
    nickname: rest.nickname,
    avatarUrl: rest.avatarUrl,
    remark: rest.remark,
    isTrusted: trusted,
    hasChanged: accountChanged,
  };
}

const readSavedFields = record({ ...sharedFields, accountUid: idOrEmpty });
const readRecentFields = record({ ...sharedFields, toUid: idOrEmpty, transferTime: textOrEmpty });

export const readSavedPayee = (value: unknown, place = 0): KnownPayee => {
  const { accountUid: uid, ...fields } = readSavedFields(value);
  return toKnownPayee(fields, { uid, place, isRecent: false });
};

const readNestedData = record({ data: orElse(dictionary(anything), {}) });

/**
 * Merges the nested `data` of a response into its top level: it contains the count, and sometimes
 * the records.
 */
export const unwrapPayees = (value: unknown) => ({
  ...readNestedData(value).data,
  ...(value as Readonly<Record<string, unknown>>),
});

const MAX_RECENT_PAYEES = 30;
const timeOf = (text: string) => parseDateTime(text) || 0;

/**
 * Returns the most recently paid users first. A user who was paid under several account names is
 * listed once for each.
 */
export const readRecentPayees = (value: unknown): readonly KnownPayee[] => {
  const latest = lenientList(readRecentFields)(value).toSorted(
    (one, other) => timeOf(other.transferTime) - timeOf(one.transferTime),
  );
  const byName = new Map<string, KnownPayee>();
  for (const [place, { toUid: uid, ...fields }] of latest.entries()) {
    const name = `${uid} ${fields.account}`;
    if (!byName.has(name)) byName.set(name, toKnownPayee(fields, { uid, place, isRecent: true }));
  }
  return [...byName.values()].slice(0, MAX_RECENT_PAYEES);
};

/** React key of a payee in a list. */
export const keyOfPayee = ({ id, place }: KnownPayee): string => keyInList(id, place);

/** Returns the account name for requests: phone numbers include the dial code. */
export const fullAccountName = ({ dialCode, account }: Pick<KnownPayee, 'dialCode' | 'account'>) =>
  dialCode + account;

/**
 * Returns whether the contact in a form is still the known payee. False after the user has typed
 * something else.
 */
export const isSameContact = (
  known: Pick<KnownPayee, 'kind' | 'dialCode' | 'account'> | null,
  contact: Pick<KnownPayee, 'kind' | 'dialCode' | 'account'>,
): boolean => known?.kind === contact.kind && fullAccountName(known) === fullAccountName(contact);

declare module '@/navigation/routes/PassedObjects' {
  interface PassedObjects {
    savedPayee: KnownPayee;
    recentPayee: KnownPayee;
  }
}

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

/** By what a user is named. */
export type ContactKind = 'uid' | 'email' | 'phone';

/** Another user whom this one has saved, or has paid. */
export interface KnownPayee {
  /** Empty where the exchange names none: such an entry can't be changed. */
  readonly id: string;
  /** In its list, for entries without an id. */
  readonly place: number;
  readonly isRecent: boolean;
  /** Empty where the exchange names none. */
  readonly uid: string;
  readonly kind: ContactKind;
  /** Without the dial code of a phone number. */
  readonly account: string;
  readonly dialCode: string;
  readonly nickname: string;
  readonly avatarUrl: string;
  readonly remark: string;
  readonly isTrusted: boolean;
  /** The account isn't theirs any more: whoever has it now mustn't be paid by mistake. */
  readonly hasChanged: boolean;
}

const KINDS: Readonly<Record<string, ContactKind>> = {
  email: 'email',
  phone: 'phone',
  mobile: 'phone',
};

/** Where there is none, the exchange and the app itself write something all the same. */
const unless =
  (none: string): Reader<string> =>
  (value) => {
    const given = textOrEmpty(value).trim();
    return given === none ? '' : given;
  };

const shared = {
  id: idOrEmpty,
  account: textOrEmpty,
  accountType: textOrEmpty,
  countryCode: unless('--'),
  nickname: textOrEmpty,
  avatarUrl: textOrEmpty,
  remark: textOrEmpty,
  /** Spares a proof: nothing but a plain yes does. */
  trusted: (value: unknown) => value === true,
  accountChanged: flagOrFalse,
};

type SharedFields = { readonly [Name in keyof typeof shared]: ReturnType<(typeof shared)[Name]> };

function payeeOf(
  fields: SharedFields,
  { uid, ...known }: Pick<KnownPayee, 'uid' | 'place' | 'isRecent'>,
): KnownPayee {
  const { accountType, account, countryCode, trusted, accountChanged, ...rest } = fields;
  const kind = KINDS[accountType.toLowerCase()] ?? 'uid';
  const dialCode = kind === 'phone' ? countryCode : '';
  return {
    ...known,
    id: rest.id,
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

const readSavedFields = record({ ...shared, accountUid: idOrEmpty });
const readRecentFields = record({ ...shared, toUid: idOrEmpty, transferTime: textOrEmpty });

export const readSavedPayee = (value: unknown, place = 0): KnownPayee => {
  const { accountUid: uid, ...fields } = readSavedFields(value);
  return payeeOf(fields, { uid, place, isRecent: false });
};

const readInner = record({ data: orElse(dictionary(anything), {}) });

/** The count, and perhaps the records, stand one level further in. */
export const unfoldPayees = (value: unknown) => ({
  ...readInner(value).data,
  ...(value as Readonly<Record<string, unknown>>),
});

const MOST_PAYEES = 30;
const timeOf = (text: string) => parseDateTime(text) || 0;

/** The latest first, each once by the name that they were paid under. */
export const readRecentPayees = (value: unknown): readonly KnownPayee[] => {
  const latest = lenientList(readRecentFields)(value).toSorted(
    (one, other) => timeOf(other.transferTime) - timeOf(one.transferTime),
  );
  const byName = new Map<string, KnownPayee>();
  for (const [place, { toUid: uid, ...fields }] of latest.entries()) {
    const name = `${uid} ${fields.account}`;
    if (!byName.has(name)) byName.set(name, payeeOf(fields, { uid, place, isRecent: true }));
  }
  return [...byName.values()].slice(0, MOST_PAYEES);
};

/** For lists. */
export const keyOfPayee = ({ id, place }: KnownPayee): string => keyInList(id, place);

/** As requests name a user: a phone number follows its dial code. */
export const namedPayee = ({ dialCode, account }: Pick<KnownPayee, 'dialCode' | 'account'>) =>
  dialCode + account;

/** Whoever is typed over isn't the one who was known. */
export const isNamedLike = (
  known: Pick<KnownPayee, 'kind' | 'dialCode' | 'account'> | null,
  contact: Pick<KnownPayee, 'kind' | 'dialCode' | 'account'>,
): boolean => known?.kind === contact.kind && namedPayee(known) === namedPayee(contact);

declare module '@/navigation/routes/PageRecords' {
  interface PageRecords {
    innerAddress: KnownPayee;
    recentWithdrawal: KnownPayee;
  }
}

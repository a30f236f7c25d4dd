import { parseDateTime } from '@/lib/dates';
import {
  anything,
  dictionary,
  flagOrFalse,
  lenientList,
  orElse,
  record,
  textForm,
  textOrEmpty,
} from '@/lib/read';

/** By what a user is named. */
export type ContactKind = 'uid' | 'email' | 'phone';

/** Another user whom this one has saved, or has paid. */
export interface KnownPayee {
  readonly id: string;
  readonly isRecent: boolean;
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

const shared = {
  id: textForm,
  account: textOrEmpty,
  accountType: textOrEmpty,
  countryCode: textOrEmpty,
  nickname: textOrEmpty,
  avatarUrl: textOrEmpty,
  remark: textOrEmpty,
  trusted: flagOrFalse,
  accountChanged: flagOrFalse,
};

type SharedFields = { readonly [Name in keyof typeof shared]: ReturnType<(typeof shared)[Name]> };

function payeeOf(fields: SharedFields, uid: string, isRecent: boolean): KnownPayee {
  const { accountType, account, countryCode, trusted, accountChanged, ...rest } = fields;
  const kind = KINDS[accountType.toLowerCase()] ?? 'uid';
  const dialCode = kind === 'phone' ? countryCode : '';
  return {
    id: rest.id,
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

const readSavedFields = record({ ...shared, accountUid: textOrEmpty });
const readRecentFields = record({ ...shared, toUid: textOrEmpty, transferTime: textOrEmpty });

export const readSavedPayee = (value: unknown): KnownPayee => {
  const { accountUid, ...fields } = readSavedFields(value);
  return payeeOf(fields, accountUid, false);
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
  for (const { toUid, ...fields } of latest) {
    const name = `${toUid} ${fields.account}`;
    if (!byName.has(name)) byName.set(name, payeeOf(fields, toUid, true));
  }
  return [...byName.values()].slice(0, MOST_PAYEES);
};

/** As requests name a user: a phone number follows its dial code. */
export const namedPayee = ({ dialCode, account }: Pick<KnownPayee, 'dialCode' | 'account'>) =>
  dialCode + account;

declare module '@/navigation/routes/PageRecords' {
  interface PageRecords {
    innerAddress: KnownPayee;
    recentWithdrawal: KnownPayee;
  }
}

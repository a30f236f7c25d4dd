import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import {
  type Contact,
  type ContactKind,
  isNamedLike,
  isWellFormed,
  type KnownPayee,
  payeeQuery,
} from '@/data/addressBook';
import { untilLoaded } from '@/net/http';
import { useIsSettled } from '@/ui-kit/hooks/useIsSettled';
import { useLasts } from '@/ui-kit/hooks/useLasts';
import { usualDialCode } from '../countries';

type Texts = Readonly<Record<ContactKind, string>>;
const EMPTY: Texts = { uid: '', email: '', phone: '' };

type Known = Pick<KnownPayee, 'kind' | 'account' | 'dialCode'>;

/** A number that was kept without its dial code, or with it in one, is the whole of it. */
const codeOf = ({ kind, dialCode }: Known) => (kind === 'phone' ? dialCode : null);

/**
 * Another user, named by UID, e-mail or phone, and who that is. Each way keeps its own text; what is
 * found belongs to exactly what is written now. Whose entry is edited is known as long as he is named as he
 * was, also when the exchange doesn't find him any more: only money needs somebody who is there.
 */
export function useContact(first?: Known, edited?: KnownPayee) {
  const [kind, setKind] = useState<ContactKind>(first?.kind ?? 'uid');
  const [texts, setTexts] = useState<Texts>({
    ...EMPTY,
    ...(first && { [first.kind]: first.account }),
  });
  const [chosenCode, setChosenCode] = useState(first ? codeOf(first) : null);
  const { data: usualCode } = useQuery(usualDialCode);

  const dialCode = kind === 'phone' ? (chosenCode ?? usualCode) : '';
  const contact: Contact = { kind, account: texts[kind].trim(), dialCode: dialCode ?? '' };
  const known = edited && !edited.hasChanged && isNamedLike(edited, contact) ? edited : null;
  const isSettled = useIsSettled(`${kind} ${dialCode} ${contact.account}`);
  // With the code that comes in a moment the number is somebody else's.
  const canBeAsked = !known && dialCode !== undefined && isSettled && isWellFormed(contact);
  const { data } = useQuery({ ...payeeQuery(contact), ...untilLoaded, enabled: canBeAsked });
  const answer = canBeAsked ? data : undefined;
  const isChecking = canBeAsked && !answer;
  const isLate = useLasts(isChecking);

  return {
    contact,
    /** As it is written in the field. */
    text: texts[kind],
    /** Only when somebody is found, and it isn't the user. */
    payee: known ?? (answer?.user && !answer.isSelf ? answer.user : null),
    problem: isLate ? 'common_networkError' : known ? null : problemOf(contact, isSettled, answer),
    isChecking,
    setKind,
    setText: (text: string) => setTexts({ ...texts, [kind]: text }),
    setDialCode: setChosenCode,
    /** Takes over somebody from a list. */
    choose(known: Known) {
      setKind(known.kind);
      setTexts({ ...texts, [known.kind]: known.account });
      setChosenCode(codeOf(known) ?? chosenCode);
    },
    clear: () => setTexts(EMPTY),
  };
}

export type ContactState = ReturnType<typeof useContact>;

const MALFORMED: Readonly<Record<ContactKind, string>> = {
  uid: 'common_validatorUidError',
  email: 'common_validatorEmailError',
  phone: 'common_validatorPhoneError',
};

/** The key of what is wrong among the texts; null while nothing is, or nobody knows. */
function problemOf(
  contact: Contact,
  isSettled: boolean,
  answer: { readonly user: object | null; readonly isSelf?: boolean } | undefined,
): string | null {
  if (contact.account === '' || !isSettled) return null;
  if (!isWellFormed(contact)) return MALFORMED[contact.kind];
  if (!answer) return null;
  if (!answer.user) return 'assets_dwUserNotExist';
  return answer.isSelf ? 'assets_dwCannotTransferToYourself' : null;
}

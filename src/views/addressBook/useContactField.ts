import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import {
  type ContactKind,
  isSameContact,
  isValidContact,
  type KnownPayee,
  type PayeeContact,
  payeeSearchQuery,
} from '@/data/addressBook';
import { retryUntilLoaded } from '@/net/http';
import { useDelayedTrue } from '@/ui-kit/hooks/useDelayedTrue';
import { useHasStoppedChanging } from '@/ui-kit/hooks/useHasStoppedChanging';
import { defaultDialCodeQuery } from '../countries';

type Texts = Readonly<Record<ContactKind, string>>;
const EMPTY: Texts = { uid: '', email: '', phone: '' };

type Known = Pick<KnownPayee, 'kind' | 'account' | 'dialCode'>;

/**
 * Returns the dial code of a saved phone number: "" if the number was saved without one, or
 * includes it. Returns null for other kinds, so that the default dial code is used.
 */
const codeOf = ({ kind, dialCode }: Known) => (kind === 'phone' ? dialCode : null);

/**
 * State of a field for another user, named by UID, email address or phone number. Each kind keeps
 * its own text, and `payee` always matches the current text. `edited` is a saved entry: while its
 * account is unchanged, its user counts as found, even if the exchange no longer finds them. Only
 * payments need an existing user.
 */
export function useContactField(first?: Known, edited?: KnownPayee) {
  const [kind, setKind] = useState<ContactKind>(first?.kind ?? 'uid');
  const [texts, setTexts] = useState<Texts>({
    ...EMPTY,
    ...(first && { [first.kind]: first.account }),
  });
  const [chosenCode, setChosenCode] = useState(first ? codeOf(first) : null);
  const { data: usualCode } = useQuery(defaultDialCodeQuery);

  const dialCode = kind === 'phone' ? (chosenCode ?? usualCode) : '';
  const contact: PayeeContact = { kind, account: texts[kind].trim(), dialCode: dialCode ?? '' };
  const known = edited && !edited.hasChanged && isSameContact(edited, contact) ? edited : null;
  const isSettled = useHasStoppedChanging(`${kind} ${dialCode} ${contact.account}`);
  // Wait for the default dial code: without it, the number would be someone else's.
  const canBeAsked = !known && dialCode !== undefined && isSettled && isValidContact(contact);
  const { data } = useQuery({
    ...payeeSearchQuery(contact),
    ...retryUntilLoaded,
    enabled: canBeAsked,
  });
  const answer = canBeAsked ? data : undefined;
  const isChecking = canBeAsked && !answer;
  const isLate = useDelayedTrue(isChecking);

  return {
    contact,
    /** Text as it was typed. */
    text: texts[kind],
    /** Null if no user was found, or if it is the signed-in user. */
    payee: known ?? (answer?.user && !answer.isSelf ? answer.user : null),
    problem: isLate ? 'common_networkError' : known ? null : problemOf(contact, isSettled, answer),
    isChecking,
    setKind,
    setText: (text: string) => setTexts({ ...texts, [kind]: text }),
    setDialCode: setChosenCode,
    /** Fills the field with a contact from a list. */
    choose(known: Known) {
      setKind(known.kind);
      setTexts({ ...texts, [known.kind]: known.account });
      setChosenCode(codeOf(known) ?? chosenCode);
    },
    clear: () => setTexts(EMPTY),
  };
}

export type ContactState = ReturnType<typeof useContactField>;

const MALFORMED: Readonly<Record<ContactKind, string>> = {
  uid: 'common_validatorUidError',
  email: 'common_validatorEmailError',
  phone: 'common_validatorPhoneError',
};

/** Returns the text key of the problem. Null if there is none, or if it isn't known yet. */
function problemOf(
  contact: PayeeContact,
  isSettled: boolean,
  answer: { readonly user: object | null; readonly isSelf?: boolean } | undefined,
): string | null {
  if (contact.account === '' || !isSettled) return null;
  if (!isValidContact(contact)) return MALFORMED[contact.kind];
  if (!answer) return null;
  if (!answer.user) return 'assets_dwUserNotExist';
  return answer.isSelf ? 'assets_dwCannotTransferToYourself' : null;
}

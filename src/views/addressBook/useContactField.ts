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

type SavedContact = Pick<KnownPayee, 'kind' | 'account' | 'dialCode'>;

/**
 * Returns the dial code of a saved phone number, or "" if the number was saved without one or
 * contains it itself. Returns null for a UID or an email address, so that the default dial code is
 * used if the user then enters a phone number.
 */
const dialCodeOf = ({ kind, dialCode }: SavedContact) => (kind === 'phone' ? dialCode : null);

/**
 * State of a field for another user's UID, email address or phone number. Each kind keeps its own
 * text, and `payee` always matches the current text. `editedPayee` is a saved entry: while
 * its account is unchanged, its user counts as found, even if the exchange no longer finds them.
 * Only payments need an existing user.
 */
export function useContactField(initialContact?: SavedContact, editedPayee?: KnownPayee) {
  const [kind, setKind] = useState<ContactKind>(initialContact?.kind ?? 'uid');
  const [texts, setTexts] = useState<Texts>({
    ...EMPTY,
    ...(initialContact && { [initialContact.kind]: initialContact.account }),
  });
  const [selectedDialCode, setSelectedDialCode] = useState(
    initialContact ? dialCodeOf(initialContact) : null,
  );
  const { data: defaultDialCode } = useQuery(defaultDialCodeQuery);

  const dialCode = kind === 'phone' ? (selectedDialCode ?? defaultDialCode) : '';
  const contact: PayeeContact = { kind, account: texts[kind].trim(), dialCode: dialCode ?? '' };
  const unchangedPayee =
    editedPayee && !editedPayee.hasChanged && isSameContact(editedPayee, contact)
      ? editedPayee
      : null;
  const isSettled = useHasStoppedChanging(`${kind} ${dialCode} ${contact.account}`);
  // Wait for the default dial code: without it, the number would be someone else's.
  const canSearch =
    !unchangedPayee && dialCode !== undefined && isSettled && isValidContact(contact);
  const { data } = useQuery({
    ...payeeSearchQuery(contact),
    ...retryUntilLoaded,
    enabled: canSearch,
  });
  const searchResult = canSearch ? data : undefined;
  const isChecking = canSearch && !searchResult;
  const isSlow = useDelayedTrue(isChecking);

  return {
    contact,
    /** Text as it was typed. */
    text: texts[kind],
    /** Null if no user was found, or if it is the signed-in user. */
    payee:
      unchangedPayee ?? (searchResult?.user && !searchResult.isSelf ? searchResult.user : null),
    problem: isSlow
      ? 'common_networkError'
      : unchangedPayee
        ? null
        : problemOf(contact, isSettled, searchResult),
    isChecking,
    setKind,
    setText(text: string) {
      setTexts({ ...texts, [kind]: text });
      // Only a saved number can do without a dial code. A typed one would be someone else's.
      if (kind === 'phone' && selectedDialCode === '' && text !== texts.phone)
        setSelectedDialCode(null);
    },
    setDialCode: setSelectedDialCode,
    /** Fills the field with a contact from a list. */
    setContact(savedContact: SavedContact) {
      setKind(savedContact.kind);
      setTexts({ ...texts, [savedContact.kind]: savedContact.account });
      setSelectedDialCode(dialCodeOf(savedContact) ?? selectedDialCode);
    },
    clear: () => setTexts(EMPTY),
  };
}

export type ContactState = ReturnType<typeof useContactField>;

const INVALID_CONTACT_TEXTS: Readonly<Record<ContactKind, string>> = {
  uid: 'common_validatorUidError',
  email: 'common_validatorEmailError',
  phone: 'common_validatorPhoneError',
};

/** Returns the text key of the problem. Null if there is none, or if it isn't known yet. */
function problemOf(
  contact: PayeeContact,
  isSettled: boolean,
  searchResult: { readonly user: object | null; readonly isSelf?: boolean } | undefined,
): string | null {
  if (contact.account === '' || !isSettled) return null;
  if (!isValidContact(contact)) return INVALID_CONTACT_TEXTS[contact.kind];
  if (!searchResult) return null;
  if (!searchResult.user) return 'assets_dwUserNotExist';
  return searchResult.isSelf ? 'assets_dwCannotTransferToYourself' : null;
}

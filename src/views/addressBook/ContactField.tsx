/*
 * Renders the input for a contact on top of the state from `useContactField`, which owns the text,
 * the kind, the dial code and the search. Typed or pasted text is cleaned for the selected kind
 * and handed to `state.setText`; the state then comes back with the text to show, a problem or the
 * payee. The only thing decided here is which field and which cleaning belong to a kind.
 */
import type { ContactKind } from '@/data/addressBook';
import { toAsciiDigits } from '@/lib/numbers';
import { removeInvisible } from '@/lib/text/removeInvisible';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { Chip } from '@/ui-kit/Chip/Chip';
import { PhoneField, readPastedPhone } from '@/ui-kit/PhoneField/PhoneField';
import { Spinner } from '@/ui-kit/Spinner/Spinner';
import { TextField } from '@/ui-kit/TextField/TextField';
import { chooseDialCode } from '../countries';
import { FillButtons } from './FillButtons';
import type { ContactState } from './useContactField';

/**
 * The values are keys for `t`, not texts to display. `PayeeRow` uses the same names, so a change
 * here also shows in the lists.
 */
export const CONTACT_TEXTS: Readonly<Record<ContactKind, { name: string; hint: string }>> = {
  uid: { name: 'assets_dwContactUid', hint: 'assets_dwContactUidHint' },
  email: { name: 'assets_dwContactEmail', hint: 'assets_dwContactEmailHint' },
  phone: { name: 'assets_dwContactPhone', hint: 'assets_dwContactPhoneHint' },
};

/**
 * Removes the "UID:" that is often copied along with the number. Keeps all other characters, which
 * make the UID invalid: the joined digits of "10000002 (Demo 1)" would be someone else's UID.
 */
const readUid = (text: string) =>
  removeInvisible(text)
    .replace(/\s/g, '')
    .replace(/^u?id[:：]?/i, '');

/**
 * The chips appear in this order.
 */
const KINDS: readonly ContactKind[] = ['uid', 'email', 'phone'];

interface ContactFieldProps {
  state: ContactState;
  /**
   * If omitted, only the paste button is shown.
   */
  onAddressBook?: () => void;
  note?: string | undefined;
  /**
   * Also hides the fill buttons and the chips, so neither the text nor the kind can be changed. A
   * payee that was found stays visible.
   */
  disabled?: boolean;
}

/**
 * Field for another user's UID, email address or phone number. Shows the name of the user that was
 * found.
 */
export function ContactField({ state, onAddressBook, note, disabled = false }: ContactFieldProps) {
  const t = useText();
  const { contact, text, payee, problem, isChecking } = state;
  const { kind, dialCode } = contact;
  // Cleans copied text by the rules of the selected kind; it never switches the kind. For a UID,
  // "UID: 10000002" loses its space, then its prefix, and becomes "10000002", while "10000002
  // (Demo 1)" becomes "10000002(Demo1)" and so stays recognisably wrong.
  function paste(copied: string) {
    const pasted = copied.trim();
    // The entries are functions, so that only the reader of the selected kind runs.
    const account = {
      uid: () => toAsciiDigits(readUid(pasted)),
      email: () => removeInvisible(pasted).trim(),
      phone: () => readPastedPhone(pasted, dialCode),
    }[kind]();
    // If nothing usable is left, the current text stays instead of being emptied.
    if (account) state.setText(account);
  }
  async function changeDialCode() {
    const country = await chooseDialCode(dialCode);
    // Without a chosen country, the dial code stays as it was.
    if (country) state.setDialCode(country.dialCode);
  }
  // Props common to both field types. The text field overrides `onChange` after spreading them, so
  // the spread must come first, or its cleaning would be lost.
  const field = {
    value: text,
    onChange: state.setText,
    placeholder: t(CONTACT_TEXTS[kind].hint),
    'aria-label': t(CONTACT_TEXTS[kind].name),
    error: problem ? t(problem) : undefined,
    note,
    disabled,
    trailing: isChecking && <Spinner size={16} />,
  };
  return (
    <div>
      <div className="mb-2 flex min-h-6 items-center gap-5">
        <span className="flex-1 font-medium text-14">
          {t('assets_depositTransferReciprocalAccount')}
        </span>
        {!disabled && <FillButtons onPaste={paste} onAddressBook={onAddressBook} />}
      </div>
      {!disabled && (
        <div className="mb-2 flex flex-wrap gap-2">
          {KINDS.map((option) => (
            <Chip
              key={option}
              label={t(CONTACT_TEXTS[option].name)}
              selected={option === kind}
              onClick={() => state.setKind(option)}
            />
          ))}
        </div>
      )}
      {kind === 'phone' ? (
        <PhoneField {...field} dialCode={dialCode} onDialCodeClick={changeDialCode} />
      ) : (
        <TextField
          {...field}
          dir="ltr"
          {...(kind === 'email'
            ? { type: 'email', onChange: (next) => state.setText(removeInvisible(next)) }
            : {
                inputMode: 'numeric',
                allowed: /\S/,
                // Cleans each change too, so "ID:42" inserted without the paste button also
                // becomes "42".
                onChange: (next) => state.setText(readUid(next)),
              })}
        />
      )}
      {payee && (
        <p className="flex items-center gap-2 pt-2 text-14">
          <Avatar source={payee.avatarUrl} name={payee.nickname} size={24} />
          <span className="wrap-anywhere min-w-0 font-medium">
            <bdi>{payee.nickname || payee.uid || contact.account}</bdi>
          </span>
        </p>
      )}
    </div>
  );
}

import { type ReactNode, useEffect, useRef, useState } from 'react';
import { maskAccount } from '@/lib/text/maskAccount';
import { watchForeground } from '@/platform/appLifecycle';
import { useText } from '@/texts';
import { CodeField } from '@/ui-kit/CodeField/CodeField';
import { PasswordField } from '@/ui-kit/TextField/PasswordField';
import { canRequestCode } from './codes/sendCode';
import { PasteButton } from './PasteButton';
import { SendCodeButton } from './SendCodeButton';
import { type Factor, isContact, isPassword, type VerificationItem } from './VerificationItem';

const TITLES: Record<Factor, string> = {
  google: 'common_googleVerifyCode',
  email: 'common_emailVerifyCode',
  mobile: 'common_phoneVerifyCode',
  password: 'common_loginPassword',
  capitalPwd: 'common_fundPassword',
};

const focusFieldIn = (box: HTMLElement | null) => box?.querySelector('input')?.focus();

const CODE_LENGTH = 6;
const isCode = ({ autocomplete }: HTMLInputElement) => autocomplete === 'one-time-code';
const isFilled = (field: HTMLInputElement) =>
  field.value.length >= (isCode(field) ? CODE_LENGTH : 1);

/** Whoever comes back with a code goes on where they were: it doesn't belong into what is filled already. */
function goOnAround(box: HTMLElement | null) {
  const fields = [...(box?.closest('form')?.querySelectorAll('input') ?? [])];
  const last = fields.find((field) => field === document.activeElement);
  if (last && !isFilled(last)) return last.focus();
  const missing = fields.find(
    (field) => isCode(field) && field.value === '' && field.offsetParent !== null,
  );
  if (missing) missing.focus();
  else if (!last) focusFieldIn(box);
}

interface FactorFieldProps {
  item: VerificationItem;
  /** Where there are two of a kind: the old and the new one. */
  title?: string | undefined;
  value: string;
  onChange: (value: string) => void;
  /** Called with a code once its last digit is there; passwords are complete when the user says so. */
  onComplete?: ((code: string) => void) | undefined;
  error?: string | undefined;
  /** Takes the focus whenever it turns true. From then on the form has it again whenever it comes back into view. */
  autoFocus?: boolean | undefined;
  /** At the end of the label's line. */
  actions?: ReactNode;
}

/** Asks for one factor. Codes are sent from here too, and pasted. For pages; `verifySecurity` opens a sheet. */
export function FactorField({
  item,
  title,
  value,
  onChange,
  onComplete,
  error,
  autoFocus = false,
  actions,
}: FactorFieldProps) {
  const t = useText();
  const { type, account } = item;
  const isSecret = isPassword(type);
  const [sendProblem, setSendProblem] = useState('');
  const box = useRef<HTMLDivElement>(null);
  const focusField = () => focusFieldIn(box.current);
  const hasBegun = useRef(false);
  useEffect(() => {
    if (!autoFocus) {
      hasBegun.current = false;
      return;
    }
    // Now, and again whenever the user comes back with the code from another app.
    return watchForeground((isInFront) => {
      if (!isInFront) return;
      if (hasBegun.current) goOnAround(box.current);
      else focusFieldIn(box.current);
      hasBegun.current = true;
    });
  }, [autoFocus]);

  const name = title ?? t(TITLES[type]);
  const label = isContact(type) && account ? `${name} (${maskAccount(account)})` : name;

  const change = (next: string) => {
    setSendProblem('');
    onChange(next);
  };
  const paste = (text: string) => {
    focusField();
    change(text);
    if (!isSecret) onComplete?.(text);
  };
  const field = { label, value, onChange: change, error: error || sendProblem, actions };

  return (
    <div ref={box}>
      {isSecret ? (
        <PasswordField
          {...field}
          size="extraLarge"
          placeholder={t(type === 'password' ? 'common_inputPassword' : 'common_fundPassword')}
          autoComplete={type === 'password' ? 'current-password' : 'off'}
        />
      ) : (
        <CodeField {...field} onComplete={onComplete} />
      )}
      {type !== 'password' && (
        <div className="mt-2 flex justify-between gap-3">
          <span>
            {canRequestCode(item) && (
              <SendCodeButton item={item} onTap={focusField} onProblem={setSendProblem} />
            )}
          </span>
          <PasteButton isCode={!isSecret} onPaste={paste} />
        </div>
      )}
    </div>
  );
}

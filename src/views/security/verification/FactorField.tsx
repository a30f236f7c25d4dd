import { type ReactNode, useEffect, useRef, useState } from 'react';
import { maskAccount } from '@/lib/text/maskAccount';
import { watchForeground } from '@/platform/appLifecycle';
import { useText } from '@/texts';
import { CodeField } from '@/ui-kit/CodeField/CodeField';
import { PasswordField } from '@/ui-kit/TextField/PasswordField';
import { canRequestCode } from './codes/sendCode';
import { PasteButton } from './PasteButton';
import { SendCodeButton } from './SendCodeButton';
import {
  isContactFactor,
  isPasswordFactor,
  type VerificationFactor,
  type VerificationItem,
} from './VerificationItem';

const TITLES: Record<VerificationFactor, string> = {
  google: 'common_googleVerifyCode',
  email: 'common_emailVerifyCode',
  mobile: 'common_phoneVerifyCode',
  password: 'common_loginPassword',
  capitalPwd: 'common_fundPassword',
};

const focusFieldIn = (container: HTMLElement | null) => container?.querySelector('input')?.focus();

const CODE_LENGTH = 6;
const isCodeField = ({ autocomplete }: HTMLInputElement) => autocomplete === 'one-time-code';
const isVisible = (field: HTMLInputElement) => field.offsetParent !== null;
const isFilled = (field: HTMLInputElement) =>
  field.value.length >= (isCodeField(field) ? CODE_LENGTH : 1);

/**
 * Restores the focus when the user returns to the app, usually with a copied code. An incomplete
 * field keeps the focus. Otherwise the first empty code field gets it.
 */
function restoreFocus(container: HTMLElement | null) {
  const fields = [...(container?.closest('form')?.querySelectorAll('input') ?? [])];
  const focused = fields.find((field) => field === document.activeElement);
  if (focused && !isFilled(focused)) return focused.focus();
  const emptyField = fields.find(
    (field) => isCodeField(field) && field.value === '' && isVisible(field),
  );
  if (emptyField) emptyField.focus();
  else if (!focused) focusFieldIn(container);
}

interface FactorFieldProps {
  item: VerificationItem;
  /**
   * Replaces the usual label, for forms with two fields of the same type, such as the old and the
   * new phone number.
   */
  title?: string | undefined;
  value: string;
  onChange: (value: string) => void;
  /**
   * Called when the last digit of a code is entered. Never called for passwords, which have no
   * fixed length.
   */
  onComplete?: ((code: string) => void) | undefined;
  error?: string | undefined;
  /**
   * Focuses the field when it turns true. While it's true, the form also regains the focus whenever
   * the user returns to the app.
   */
  autoFocus?: boolean | undefined;
  /** Displayed at the end of the label's line. */
  actions?: ReactNode;
}

/**
 * Field for one factor, with buttons to send and to paste its code. For pages: in a sheet, use
 * `askForCodes`.
 */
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
  const isSecret = isPasswordFactor(type);
  const [sendProblem, setSendProblem] = useState('');
  const container = useRef<HTMLDivElement>(null);
  const focusField = () => focusFieldIn(container.current);
  const hasFocused = useRef(false);
  useEffect(() => {
    if (!autoFocus) {
      hasFocused.current = false;
      return;
    }
    // Runs immediately, and again whenever the user returns from another app, usually with a code.
    return watchForeground((isInFront) => {
      if (!isInFront) return;
      if (hasFocused.current) restoreFocus(container.current);
      else focusFieldIn(container.current);
      hasFocused.current = true;
    });
  }, [autoFocus]);

  const name = title ?? t(TITLES[type]);
  const label = isContactFactor(type) && account ? `${name} (${maskAccount(account)})` : name;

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
    <div ref={container}>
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

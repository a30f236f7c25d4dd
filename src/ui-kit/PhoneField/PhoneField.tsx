import { ChevronDown } from 'lucide-react';
import type { ClipboardEvent } from 'react';
import { digitsIn, toAsciiDigits } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import { Icon } from '../Icon';
import { PressableSurface } from '../PressableSurface/PressableSurface';
import { TextField, type TextFieldProps } from '../TextField/TextField';
import { showToast } from '../Toast/showToast';

interface PhoneFieldProps extends Omit<TextFieldProps, 'type' | 'leading' | 'allowed'> {
  /** Such as "+86". Empty if none is selected. */
  dialCode: string;
  /** Opens the list of countries and regions. */
  onDialCodeClick: () => void;
}

/**
 * Removes the country code from a pasted number, as the field already shows it. Returns null if the
 * codes differ, or if none is selected yet.
 */
function withoutDialCode(text: string, dialCode: string): string | null {
  const number = toAsciiDigits(text)
    .replace(/[^\d+]/g, '')
    .replace(/^00/, '+');
  if (!number.startsWith('+')) return text;
  return dialCode && number.startsWith(dialCode) ? number.slice(dialCode.length) : null;
}

/**
 * Returns whether the digits belong to a single number. Letters or other text between them may
 * separate two numbers. Joined together, these would be the number of a stranger.
 */
function isOneNumber(text: string): boolean {
  const [betweenDigits = ''] = /\d.*\d/su.exec(toAsciiDigits(text)) ?? [];
  return /^[\d\s\p{Cf}\p{Pd}()./+]*$/u.test(betweenDigits);
}

/**
 * Returns the digits of a pasted phone number, without its country code. Shows a message and
 * returns null if the text isn't a phone number, or if its country code isn't the selected
 * `dialCode`.
 */
export function readPastedPhone(text: string, dialCode: string): string | null {
  if (!isOneNumber(text)) {
    showToast(l10nTranslate('common_validatorPhoneError'));
    return null;
  }
  const national = withoutDialCode(text, dialCode);
  if (national === null) {
    showToast(l10nTranslate(dialCode ? 'kit_otherDialCode' : 'mine_selectPhoneAreaCode'));
  }
  return national && digitsIn(national);
}

export function PhoneField({ dialCode, onDialCodeClick, ...props }: PhoneFieldProps) {
  const { onChange, disabled, maxLength } = props;
  const paste = (event: ClipboardEvent) => {
    const text = event.clipboardData.getData('text');
    // The browser can insert the number at the caret, as there is no dial code to remove.
    if (withoutDialCode(text, dialCode) === text && isOneNumber(text)) return;
    event.preventDefault();
    const national = readPastedPhone(text, dialCode);
    if (national !== null) onChange(national.slice(0, maxLength));
  };
  return (
    <TextField
      dir="ltr"
      autoComplete="tel-national"
      onPaste={paste}
      {...props}
      type="tel"
      allowed={/\d/}
      leading={
        <PressableSurface
          onClick={onDialCodeClick}
          disabled={disabled}
          aria-haspopup="dialog"
          className="touch-target flex shrink-0 items-center gap-1 rounded-md border-line-strong text-16"
        >
          <span dir="ltr">{dialCode || '--'}</span>
          <Icon icon={ChevronDown} size={16} className="text-tertiary" />
          <span className="ms-1 h-4 border-line-strong border-s" />
        </PressableSurface>
      }
    />
  );
}

import { ChevronDown } from 'lucide-react';
import type { ClipboardEvent } from 'react';
import { digitsIn, withPlainDigits } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import { Icon } from '../Icon';
import { PressableSurface } from '../PressableSurface/PressableSurface';
import { TextField, type TextFieldProps } from '../TextField/TextField';
import { showToast } from '../Toast/showToast';

interface PhoneFieldProps extends Omit<TextFieldProps, 'type' | 'leading' | 'allowed'> {
  /** Such as "+86"; "" while none is chosen. */
  dialCode: string;
  /** Opens the choice of a country or region. */
  onDialCodeClick: () => void;
}

/** +49 170… is pasted into a field that has its +49 already; null with another country's code. */
function withoutDialCode(text: string, dialCode: string): string | null {
  const number = withPlainDigits(text).trim().replace(/^00/, '+');
  if (!number.startsWith('+')) return text;
  return dialCode && number.startsWith(dialCode) ? number.slice(dialCode.length) : null;
}

/** What else stands between two digits parts two numbers: together they would be somebody else's. */
function isOneNumber(text: string): boolean {
  const [within = ''] = /\d.*\d/su.exec(withPlainDigits(text)) ?? [];
  return /^[\d\s\p{Cf}\p{Pd}()./+]*$/u.test(within);
}

/** The digits of a pasted number; null where it isn't one, or has another country's code: the user is told. */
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

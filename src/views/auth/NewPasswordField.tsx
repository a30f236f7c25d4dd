import { checkNewPassword } from '@/data/auth';
import { useText } from '@/texts';
import { useCalmError } from '@/ui-kit/hooks/useCalmError';
import { PasswordField } from '@/ui-kit/TextField/PasswordField';

interface NewPasswordFieldProps {
  readonly label: string;
  readonly value: string;
  readonly onChange: (password: string) => void;
}

/** A login password that is being chosen, with the rule for it. */
export function NewPasswordField({ label, value, onChange }: NewPasswordFieldProps) {
  const t = useText();
  const { valid, message } = checkNewPassword(value);
  return (
    <PasswordField
      size="extraLarge"
      name="new-password"
      autoComplete="new-password"
      label={label}
      placeholder={t('authentication_passwordHint')}
      value={value}
      // Keyboards put a blank after what they suggest; a password can't have any.
      onChange={(typed) => onChange(typed.trim())}
      error={useCalmError(message, value)}
      note={valid ? undefined : t('common_validatorPasswordError')}
    />
  );
}

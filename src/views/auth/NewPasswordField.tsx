import { checkNewPassword } from '@/data/auth';
import { useText } from '@/texts';
import { useErrorAfterTyping } from '@/ui-kit/hooks/useErrorAfterTyping';
import { PasswordField } from '@/ui-kit/TextField/PasswordField';

interface NewPasswordFieldProps {
  readonly label: string;
  readonly value: string;
  readonly onChange: (password: string) => void;
}

/** Field for a new login password. Shows the rules for passwords until the value follows them. */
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
      // Keyboards add a space after a suggested password. Passwords can't contain spaces.
      onChange={(typed) => onChange(typed.trim())}
      error={useErrorAfterTyping(message, value)}
      note={valid ? undefined : t('common_validatorPasswordError')}
    />
  );
}

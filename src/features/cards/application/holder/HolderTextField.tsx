/*
 * Text inputs bound to the holder's form, which supplies their value, their lock and, through
 * `isSinglePage`, the length limits that apply. The general field writes to the form field given
 * by `name`, while the email field is fixed to `email` and works out its own error.
 */
import { useState } from 'react';
import { checkEmail } from '@/data/auth';
import { HOLDER_FIELDS, type HolderField, isLongEnough } from '@/lib/cards';
import { useText } from '@/texts';
import { EmailField } from '@/ui-kit/EmailField/EmailField';
import { TextField, type TextFieldProps } from '@/ui-kit/TextField/TextField';
import type { HolderForm } from './useHolderForm';

type ForwardedProps = 'allowed' | 'minLength' | 'onFocus' | 'onBlur';

interface HolderTextFieldProps extends Pick<TextFieldProps, ForwardedProps> {
  readonly form: HolderForm;
  readonly name: HolderField;
  /** Text key of the label. */
  readonly label: string;
  /** Text key of the field's name in error messages, if the label is too long for that. */
  readonly nameKey?: string;
  /**
   * Only drops the asterisk from the label; the length limits stay the same.
   */
  readonly isOptional?: boolean;
}

/** Text field of the holder's form. Shows errors when it loses the focus. */
export function HolderTextField({
  form,
  name,
  label,
  nameKey = label,
  isOptional = false,
  ...field
}: HolderTextFieldProps) {
  const t = useText();
  // Later props win: `field` comes after the defaults, so a caller's own `minLength` replaces the
  // one chosen here.
  return (
    <TextField
      placeholder={t('assets_pleaseInput')}
      {...(form.isSinglePage ? { minLength: 1 } : HOLDER_FIELDS[name])}
      minLengthError={t('assets_pleaseFillInCorrectly', { type: t(nameKey) })}
      {...field}
      label={isOptional ? t(label) : `* ${t(label)}`}
      value={form.fields[name]}
      onChange={(text) => form.change({ [name]: text })}
      disabled={form.isLocked(name)}
    />
  );
}

/**
 * The error stays hidden until the field loses the focus and goes away again on the next focus. On
 * a single page an email left empty shows no error.
 */
export function HolderEmailField({ form }: { readonly form: HolderForm }) {
  const t = useText();
  const [hasLostFocus, setLostFocus] = useState(false);
  const { email } = form.fields;
  const name = t('assets_email');
  // The message of `checkEmail` goes first. The length is checked only when that message is empty
  // or missing.
  const problem =
    checkEmail(email).message ||
    (isLongEnough('email', email) ? undefined : t('assets_pleaseFillInCorrectly', { type: name }));
  return (
    <EmailField
      label={`* ${name}`}
      placeholder={t('assets_pleaseInput')}
      {...(!form.isSinglePage && { maxLength: HOLDER_FIELDS.email.maxLength })}
      value={email}
      onChange={(text) => form.change({ email: text })}
      onFocus={() => setLostFocus(false)}
      onBlur={() => setLostFocus(true)}
      error={hasLostFocus && (email || !form.isSinglePage) ? problem : undefined}
      disabled={form.isLocked('email')}
    />
  );
}

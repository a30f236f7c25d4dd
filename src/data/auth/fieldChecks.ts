import { l10nTranslate } from '@/texts';

interface FieldCheck {
  readonly valid: boolean;
  /** Error message below the field. Empty if the field is valid or empty. */
  readonly message: string;
}

const VALID: FieldCheck = { valid: true, message: '' };
const EMPTY: FieldCheck = { valid: false, message: '' };

const matching = (pattern: RegExp, messageKey: string) => (text: string) => {
  if (text === '') return EMPTY;
  return pattern.test(text) ? VALID : { valid: false, message: l10nTranslate(messageKey) };
};

/**
 * Allows a plus sign: accounts that were opened through another service may have such an address.
 */
export const EMAIL_PATTERN = /^[\w-.+]+@([\w-]+\.)+[\w-]{1,20}$/;

export const checkEmail = matching(EMAIL_PATTERN, 'common_validatorEmailError');

/** Without the dial code, which has a field of its own. */
export const checkPhoneNumber = matching(/^\d+$/, 'common_validatorPhoneError');

/** For new login passwords. */
export const checkNewPassword = matching(
  /^(?=.*[a-z])(?=.*[A-Z])(?=.*\d)[A-Za-z\d!@#$%^&*(),.?":{}|<>_-]{8,20}$/,
  'common_validatorPasswordError',
);

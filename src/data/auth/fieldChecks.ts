import { l10nTranslate } from '@/texts';

interface FieldCheck {
  readonly valid: boolean;
  /** What to say below the field; nothing while it is empty. */
  readonly message: string;
}

const VALID: FieldCheck = { valid: true, message: '' };
const EMPTY: FieldCheck = { valid: false, message: '' };

const matching = (pattern: RegExp, message: string) => (text: string) => {
  if (text === '') return EMPTY;
  return pattern.test(text) ? VALID : { valid: false, message: l10nTranslate(message) };
};

/** Other services know users by addresses with a plus sign, who open accounts with them. */
export const EMAIL_ADDRESS = /^[\w-.+]+@([\w-]+\.)+[\w-]{1,20}$/;

export const checkEmail = matching(EMAIL_ADDRESS, 'common_validatorEmailError');

/** Without its dial code, which has a place of its own. */
export const checkPhoneNumber = matching(/^\d+$/, 'common_validatorPhoneError');

/** For a login password that somebody chooses. */
export const checkNewPassword = matching(
  /^(?=.*[a-z])(?=.*[A-Z])(?=.*\d)[A-Za-z\d!@#$%^&*(),.?":{}|<>_-]{8,20}$/,
  'common_validatorPasswordError',
);

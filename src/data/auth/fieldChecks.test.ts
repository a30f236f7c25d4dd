/*
 * Runs the checks by name over accepted and refused texts, and requires a message exactly when a
 * text that isn't empty is refused.
 */
import { expect, it } from 'vitest';
import { checkEmail, checkNewPassword, checkPhoneNumber } from './fieldChecks';

const checks = { checkEmail, checkNewPassword, checkPhoneNumber };
/**
 * One character more than the email pattern allows after the last dot.
 */
const tooLongTopLevelDomain = 'a'.repeat(21);

// New passwords need 8 to 20 characters: `aA12345` has 7, and `aA1` followed by 18 more has 21.
it.each([
  ['checkEmail', 'first.last-1@mail.example.com', true],
  ['checkEmail', 'a@b.c', true],
  ['checkEmail', 'me+x@mail.com', true],
  ['checkEmail', 'a@example', false],
  ['checkEmail', `a@example.${tooLongTopLevelDomain}`, false],
  ['checkEmail', ' a@example.com', false],
  ['checkEmail', '王@example.com', false],
  ['checkPhoneNumber', '13800138000', true],
  ['checkPhoneNumber', '+8613800138000', false],
  ['checkPhoneNumber', '138 0013', false],
  ['checkNewPassword', 'aA123456', true],
  ['checkNewPassword', 'aA12345', false],
  ['checkNewPassword', `aA1${'x'.repeat(18)}`, false],
  ['checkNewPassword', 'aA1 23456', false],
  ['checkNewPassword', 'aA1é23456', false],
  ['checkNewPassword', 'aA1/23456', false],
  ['checkNewPassword', 'abc123456', false],
] as const)('%s accepts "%s": %s', (check, text, valid) => {
  expect(checks[check](text).valid).toBe(valid);
  expect(checks[check](text).message !== '').toBe(!valid);
});

// An empty text is answered before the pattern is tried, as invalid but without a complaint.
it('shows no message for an empty field', () => {
  expect(checkNewPassword('')).toEqual({ valid: false, message: '' });
});

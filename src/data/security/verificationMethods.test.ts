import { expect, it } from 'vitest';
import type { UserInfo } from '@/session';
import { securityLevelOf, verificationMethodsOf } from '.';

const methodsOf = (user: Partial<UserInfo> | null) =>
  verificationMethodsOf(user as UserInfo | null);

it.each([
  [null, 'low'],
  [{ email: 'a@b.c', mobileNumber: '13800138000', isOpenMobileCheck: 1 }, 'low'],
  [{ googleStatus: 1 }, 'middle'],
  [{ googleStatus: 2, passkeyStatus: 2 }, 'low'],
  [{ googleStatus: 0, passkeyStatus: 1 }, 'high'],
] as const)('rates the security of %j as %s', (user, level) => {
  expect(securityLevelOf(methodsOf(user))).toBe(level);
});

it('ignores an empty email address and the phone number "0"', () => {
  expect(methodsOf({ email: '', mobileNumber: '0' })).toMatchObject({ email: null, mobile: null });
});

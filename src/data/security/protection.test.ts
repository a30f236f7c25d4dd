import { expect, it } from 'vitest';
import type { UserInfo } from '@/session';
import { protectionOf, securityLevelOf } from '.';

const of = (user: Partial<UserInfo> | null) => protectionOf(user as UserInfo | null);

it.each([
  [null, 'low'],
  [{ email: 'a@b.c', mobileNumber: '13800138000', isOpenMobileCheck: 1 }, 'low'],
  [{ googleStatus: 1 }, 'middle'],
  [{ googleStatus: 2, passkeyStatus: 2 }, 'low'],
  [{ googleStatus: 0, passkeyStatus: 1 }, 'high'],
] as const)('%j is protected at level %s', (user, level) => {
  expect(securityLevelOf(of(user))).toBe(level);
});

it('counts no empty address and no "0" as a way to reach the owner', () => {
  expect(of({ email: '', mobileNumber: '0' })).toMatchObject({ email: null, mobile: null });
});

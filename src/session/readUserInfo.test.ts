import { expect, test } from 'vitest';
import { readUserInfo } from './readUserInfo';

test("doesn't reject the user because of a field that can't be read", () => {
  const user = { id: 7, nickName: 'Ann', tokenExpireHour: 'long', inviteUrl: {}, regTime: '' };
  const missing = { tokenExpireHour: null, inviteUrl: null, regTime: null, email: null };
  expect(readUserInfo(user)).toMatchObject({ id: '7', nickName: 'Ann', ...missing });
  expect(() => readUserInfo('none')).toThrow('expected an object');
});

import { expect, test } from 'vitest';
import { readUserInfo } from './readUserInfo';

test("doesn't reject the user because of a field that can't be read", () => {
  const sent = { id: 7, nickName: 'Ann', tokenExpireHour: 'long', inviteUrl: {}, regTime: '' };
  const unknown = { tokenExpireHour: null, inviteUrl: null, regTime: null, email: null };
  expect(readUserInfo(sent)).toMatchObject({ id: '7', nickName: 'Ann', ...unknown });
  expect(() => readUserInfo('none')).toThrow('expected an object');
});

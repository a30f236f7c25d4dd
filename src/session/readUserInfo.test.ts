import { expect, test } from 'vitest';
import { readUserInfo } from './readUserInfo';

test('a member that can’t be read locks nobody out', () => {
  const sent = { id: 7, nickName: 'Ann', tokenExpireHour: 'long', inviteUrl: {}, regTime: '' };
  const unknown = { tokenExpireHour: null, inviteUrl: null, regTime: null, email: null };
  expect(readUserInfo(sent)).toMatchObject({ id: '7', nickName: 'Ann', ...unknown });
  expect(() => readUserInfo('none')).toThrow('expected a record');
});

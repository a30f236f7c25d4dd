import { expect, test } from 'vitest';
import { codeInMessage } from './PasteButton';

test.each([
  ['123456', '123456'],
  ['【Tembix】验证码123 456，5分钟内有效。', '123456'],
  ['Your code: ١٢٣-٤٥٦', '123456'],
  ['验证码123456 5分钟内有效', '123456'],
  ['Order 20261230123456', ''],
  ['1234', ''],
])('finds in "%s" the code "%s"', (message, code) => {
  expect(codeInMessage(message)).toBe(code);
});

/*
 * Tests reading Telegram's user from a callback URL: the variants of Base64 that must give the
 * same user, and the URLs that must give null.
 */
import { expect, it } from 'vitest';
import { readTelegramUser } from './telegram';

const callbackUrl = 'https://www.tembix.test//telegram/callback';
/**
 * The name goes beyond ASCII, so it only survives if the decoded bytes are read as UTF-8.
 */
const maya = { id: 5010002, first_name: 'Maya 王', auth_date: 1767600000, hash: 'abc' };
const base64 = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64');
const encodedUser = base64(maya);

it.each([
  ['with padding', encodedUser],
  ['without padding', encodedUser.replace(/=+$/, '')],
  ['with escaped padding', encodedUser.replaceAll('=', '%3D')],
  ['in URL-safe Base64', Buffer.from(JSON.stringify(maya)).toString('base64url')],
  ['with line breaks', `${encodedUser.slice(0, 20)}\n ${encodedUser.slice(20)}`],
])('reads the user from a result %s', (_, result) => {
  // The numeric `id` becomes text, while `auth_date` stays a number and absent fields become null.
  expect(readTelegramUser(`${callbackUrl}#tgAuthResult=${result}`)).toEqual({
    id: '5010002',
    first_name: 'Maya 王',
    last_name: null,
    username: null,
    photo_url: null,
    auth_date: 1767600000,
    hash: 'abc',
  });
});

// The first two fail while being decoded or read, and the caught error becomes null. The other two
// have no result in the fragment, so nothing is decoded.
it.each([
  ['is `false`', `${callbackUrl}#tgAuthResult=false`],
  ['has no hash', `${callbackUrl}#tgAuthResult=${base64({ ...maya, hash: undefined })}`],
  ['is in the query instead of the fragment', `${callbackUrl}?tgAuthResult=${encodedUser}`],
  ['is missing', callbackUrl],
])('returns null if the result %s', (_, url) => {
  expect(readTelegramUser(url)).toBeNull();
});

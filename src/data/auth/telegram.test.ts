import { expect, it } from 'vitest';
import { readTelegramUser } from './telegram';

const back = 'https://www.tembix.test//telegram/callback';
const maya = { id: 5010002, first_name: 'Maya 王', auth_date: 1767600000, hash: 'abc' };
const base64 = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64');
const sent = base64(maya);

it.each([
  ['with padding', sent],
  ['without padding', sent.replace(/=+$/, '')],
  ['with escaped padding', sent.replaceAll('=', '%3D')],
  ['in URL-safe Base64', Buffer.from(JSON.stringify(maya)).toString('base64url')],
  ['with line breaks', `${sent.slice(0, 20)}\n ${sent.slice(20)}`],
])('reads the user from a result %s', (_, result) => {
  expect(readTelegramUser(`${back}#tgAuthResult=${result}`)).toEqual({
    id: '5010002',
    first_name: 'Maya 王',
    last_name: null,
    username: null,
    photo_url: null,
    auth_date: 1767600000,
    hash: 'abc',
  });
});

it.each([
  ['is `false`', `${back}#tgAuthResult=false`],
  ['has no hash', `${back}#tgAuthResult=${base64({ ...maya, hash: undefined })}`],
  ['is in the query instead of the fragment', `${back}?tgAuthResult=${sent}`],
  ['is missing', back],
])('returns null if the result %s', (_, address) => {
  expect(readTelegramUser(address)).toBeNull();
});

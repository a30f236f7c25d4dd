import { expect, it } from 'vitest';
import { readTelegramUser } from './telegram';

const back = 'https://www.tembix.test//telegram/callback';
const maya = { id: 5010002, first_name: 'Maya 王', auth_date: 1767600000, hash: 'abc' };
const base64 = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64');
const sent = base64(maya);

it.each([
  ['as it was sent', sent],
  ['without the end signs', sent.replace(/=+$/, '')],
  ['with escaped end signs', sent.replaceAll('=', '%3D')],
  ['in the alphabet of addresses', Buffer.from(JSON.stringify(maya)).toString('base64url')],
  ['broken into lines', `${sent.slice(0, 20)}\n ${sent.slice(20)}`],
])('reads who signed in %s', (_, result) => {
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
  ['names nobody', `${back}#tgAuthResult=false`],
  ['is unsigned', `${back}#tgAuthResult=${base64({ ...maya, hash: undefined })}`],
  ['stands in the query', `${back}?tgAuthResult=${sent}`],
  ['is missing', back],
])('answers nobody when the result %s', (_, address) => {
  expect(readTelegramUser(address)).toBeNull();
});

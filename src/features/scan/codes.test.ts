/*
 * Checks how scanned texts are recognised and taken apart: campaign links, red packet links,
 * payment codes and the signature for sign-in codes. Most tests are tables of a text and its
 * expected result, including malformed and incomplete input.
 */
import { expect, test, vi } from 'vitest';
import { createAppConfig, installConfig } from '@/platform/config';
import {
  isCampaignLink,
  loginQrSign,
  payeeKeyOf,
  readCampaignLink,
  redPacketPassphraseOf,
} from './codes';

// Links without a host are read against a placeholder base. The last row stays invalid even with
// that base, so both values are empty.
test.each([
  ['https://tembix.test/Dorn-Vale?id=7&inviteUserId=1001', '7', '1001'],
  ['dorn-vale?id=7&inviteUserId=1001', '7', '1001'],
  ['/dorn-vale?id=7', '7', ''],
  ['https://[/dorn-vale?id=7', '', ''],
])('reads the ID and the inviter from the campaign link %s', (link, id, inviteUserId) =>
  expect(readCampaignLink(link)).toEqual({ id, inviteUserId }),
);

// A text needs "/dorn-vale?" and, if it is a complete URL, an exchange page as well. The third row
// has the name only in its query, without the slash and question mark. The fifth contains the full
// path, but inside the query of another host.
test.each([
  ['HTTPS://M.TEMBIX.TEST/DORN-VALE?ID=7', true],
  ['/dorn-vale?id=7', true],
  ['https://m.tembix.test/other?next=dorn-vale', false],
  ['https://evil.test/dorn-vale?id=7&inviteUserId=1', false],
  [' https://evil.test/?m.tembix.test/dorn-vale?id=7', false],
  ['external://evil.test/dorn-vale?id=7', false],
])('"%s" is a campaign link: %s', (link, isCampaign) => {
  // Gives the configuration a known host to start from, as complete links are judged by whether
  // they belong to the exchange.
  vi.stubGlobal('location', { host: 'tembix.test', origin: 'https://tembix.test' });
  installConfig(createAppConfig());
  expect(isCampaignLink(link)).toBe(isCampaign);
});

test('signs a sign-in code as the exchange expects', () => {
  // Calculated by `printf 'qrcodeIdabc12345678901234' | md5sum`.
  expect(loginQrSign('abc', '12345678901234')).toBe('0679d3c967331747a9fab740ff0e0608');
});

// `%20` becomes a space but a plus sign stays, since `decodeURIComponent` doesn't treat it as one.
// `%ZZ` can't be decoded and gives null, as does an empty code.
test.each([
  ['https://tembix.test/Assets/Red-Packet?code=AB%20C+d&x=1#top', 'AB C+d'],
  ['assets/red-packet?code=%ZZ', null],
  ['assets/red-packet?code=&x=1', null],
  ['https://tembix.test/packet?code=ABC', null],
])('reads the passphrase from the red packet link %s', (link, code) =>
  expect(redPacketPassphraseOf(link)).toBe(code),
);

// The key ends at the next `&`. An empty key and an absent one both give an empty text.
test.each([
  ['pay?type=1&key=10000002-USDT&x=1', '10000002-USDT'],
  ['pay?type=1&key=', ''],
  ['pay?type=1', ''],
])("reads the payee's key from the payment code %s", (link, key) =>
  expect(payeeKeyOf(link)).toBe(key),
);

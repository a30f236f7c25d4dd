/*
 * Covers reading and recognising campaign links, and the signature of a sign-in code for a fixed
 * ID and salt.
 */
import { expect, test } from 'vitest';
import { isCampaignLink, readCampaignLink } from './campaignLink';
import { loginQrSign } from './loginCode';

// Only the query matters: host and path may be absent, and an unparsable link gives empty texts.
test.each([
  ['https://tembix.test/Dorn-Vale?id=7&inviteUserId=1001', '7', '1001'],
  ['dorn-vale?id=7&inviteUserId=1001', '7', '1001'],
  ['/dorn-vale?id=7', '7', ''],
  ['https://[/dorn-vale?id=7', '', ''],
])('%s', (link, id, inviteUserId) => expect(readCampaignLink(link)).toEqual({ id, inviteUserId }));

test('a campaign link is known in any letter case', () => {
  expect(isCampaignLink('HTTPS://TEMBIX.TEST/DORN-VALE?ID=7')).toBe(true);
  // The name alone isn't enough; it must stand between a slash and a question mark.
  expect(isCampaignLink('https://tembix.test/other?next=dorn-vale')).toBe(false);
});

test('the signature is that of the exchange', () => {
  // printf 'qrcodeIdabc12345678901234' | md5sum
  expect(loginQrSign('abc', '12345678901234')).toBe('0679d3c967331747a9fab740ff0e0608');
});

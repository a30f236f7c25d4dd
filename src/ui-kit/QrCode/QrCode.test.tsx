import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { readCodeInPhoto } from '@/platform/codes';
import { capturePoster } from '@/platform/images';
import '../styles.css';
import { QrCode } from './QrCode';

test.each([
  'bc1qxy2kgdygjrsqtzq2n0yrf2493p83kkfjhx0wlh',
  'https://www.tembix.test/zh-CN/register?inviteCode=K7Q2MX&channel=poster',
  '邀请码 10000002',
])('a picture of the code of %s can be read', async (text) => {
  const { container } = await render(<QrCode text={text} size={168} />);
  const picture = await capturePoster(container);
  expect(picture && (await readCodeInPhoto(picture))).toBe(text);
});

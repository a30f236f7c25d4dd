import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { capturePoster } from '@/platform/images';
import { readQrFromPhoto } from '@/platform/qrCodes';
import '../styles.css';
import { QrCode } from './QrCode';

test.each([
  'bc1qxy2kgdygjrsqtzq2n0yrf2493p83kkfjhx0wlh',
  'https://www.tembix.test/zh-CN/register?inviteCode=K7Q2MX&channel=poster',
  '邀请码 10000002',
])('renders %s as a QR code that can be scanned from a picture', async (text) => {
  const { container } = await render(<QrCode text={text} size={168} />);
  const picture = await capturePoster(container);
  expect(picture && (await readQrFromPhoto(picture))).toBe(text);
});

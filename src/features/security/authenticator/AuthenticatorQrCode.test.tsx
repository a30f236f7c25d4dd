/*
 * Renders the QR code in a browser, captures it as a picture and decodes that to check the text
 * inside.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { capturePoster } from '@/platform/images';
import { readQrFromPhoto } from '@/platform/qrCodes';
import '@/ui-kit/styles.css';
import { AuthenticatorQrCode } from './AuthenticatorQrCode';

test('draws the QR code on the device instead of loading the image URL from the exchange', async () => {
  // Set before rendering so that no request is missed; the calls still go through.
  const fetchSpy = vi.spyOn(window, 'fetch');
  const googleImg = 'https://pictures.test/qr?secret=JBSWY3DPEHPK3PXP';
  const key = { googleKey: 'JBSWY3DPEHPK3PXP', googleUser: 'demo@tembix.test', googleImg };
  const { container } = await render(<AuthenticatorQrCode authenticator={key} />);
  const picture = await capturePoster(container);
  expect(picture && (await readQrFromPhoto(picture))).toBe(
    'otpauth://totp/Tembix:demo%40tembix.test?secret=JBSWY3DPEHPK3PXP&issuer=Tembix',
  );
  const requestedUrls = fetchSpy.mock.calls.map(([url]) => String(url));
  // A spy on fetch doesn't notice what an img element loads, hence the separate check that there
  // is none.
  expect(requestedUrls.filter((url) => url.includes('pictures.test'))).toEqual([]);
  expect(container.querySelector('img')).toBeNull();
});

import { useText } from '@/texts';
import { Picture } from '@/ui-kit/Picture/Picture';
import { QrCode } from '@/ui-kit/QrCode/QrCode';
import type { AuthenticatorKey } from './storedAuthenticatorKey';

const SIZE = 168;

/** Returns the `otpauth` URI that authenticator apps expect in a QR code. */
const otpauthUriOf = ({ googleKey, googleUser }: AuthenticatorKey) =>
  `otpauth://totp/Tembix:${encodeURIComponent(googleUser)}?secret=${googleKey}&issuer=Tembix`;

/**
 * QR code of an authenticator key. If the exchange sends only the URL of an image, the QR code is
 * drawn here instead: the image contains the secret, and would stay in the phone's cache.
 */
export function AuthenticatorQrCode({
  authenticator,
}: {
  readonly authenticator: AuthenticatorKey;
}) {
  const t = useText();
  const qrCode = <QrCode text={otpauthUriOf(authenticator)} size={SIZE} />;
  const { googleImg } = authenticator;
  if (!googleImg.startsWith('data:')) return qrCode;
  return (
    <Picture
      source={googleImg}
      label={t('security_keyAsPicture')}
      size={SIZE}
      missing={qrCode}
      className="rounded-xl bg-white p-2"
    />
  );
}

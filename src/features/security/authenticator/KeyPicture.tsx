import { useText } from '@/texts';
import { Picture } from '@/ui-kit/Picture/Picture';
import { QrCode } from '@/ui-kit/QrCode/QrCode';
import type { AuthenticatorKey } from './keptKey';

const SIZE = 168;

/** As every authenticator reads it. */
const addressOf = ({ googleKey, googleUser }: AuthenticatorKey) =>
  `otpauth://totp/Tembix:${encodeURIComponent(googleUser)}?secret=${googleKey}&issuer=Tembix`;

/**
 * The key as a code to scan. Where the exchange names only the address of a picture, the code is drawn
 * here: what is fetched stays behind on the phone, and this holds the secret.
 */
export function KeyPicture({ authenticator }: { readonly authenticator: AuthenticatorKey }) {
  const t = useText();
  const drawn = <QrCode text={addressOf(authenticator)} size={SIZE} />;
  const { googleImg } = authenticator;
  if (!googleImg.startsWith('data:')) return drawn;
  return (
    <Picture
      source={googleImg}
      label={t('security_keyAsPicture')}
      size={SIZE}
      missing={drawn}
      className="rounded-xl bg-white p-2"
    />
  );
}

import { tellUnknown } from '@/data/sending';
import { type PageArguments, returnToPageBefore } from '@/navigation';
import { currentSession } from '@/session';
import { useText } from '@/texts';
import { AUTHENTICATOR } from '../authenticator/bindAuthenticator';
import { keepKey } from '../authenticator/keptKey';
import { ChangePage } from '../changes/ChangePage';
import { changeProtection } from '../changes/changeProtection';
import { proveByCaptcha } from '../changes/proofs';
import { findNewAuthenticator } from '../changes/protection.lookUp';

/** The new key counts once it has shown a right code; until then the old one does. */
export function AuthenticatorChangeScreen({ binding }: PageArguments<'/googleVerificationChange'>) {
  const t = useText();
  return (
    <ChangePage
      title={t('mine_secureModifyBindingGa')}
      warning={t('security_authenticatorTips')}
      rows={[
        { name: 'newGoogleCode', type: 'google', title: t('mine_newGoogleVerificationCode') },
        { name: 'googleCode', type: 'google', title: t('mine_oldGoogleVerificationCode') },
      ]}
      leave={() => returnToPageBefore('/googleVerification')}
      submit={async (codes, words) => {
        const session = currentSession();
        keepKey(session, true, binding);
        const find = findNewAuthenticator({ uid: session.uid });
        let reading: Promise<void> | undefined;
        const isChanged = await changeProtection(
          {
            key: AUTHENTICATOR,
            path: '/spot/api/user/reset_google_verify',
            body: { ...codes, newGoogleKey: binding.googleKey },
            find,
            proof: proveByCaptcha,
          },
          {
            ...words,
            onUnknown() {
              reading = tellUnknown(find);
              return reading;
            },
          },
        );
        if (!reading) return isChanged;
        await reading;
        return true;
      }}
    />
  );
}

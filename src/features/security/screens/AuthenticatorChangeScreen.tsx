import { showUnknownOutcome } from '@/data/sending';
import { returnToPageBefore, type ScreenProps } from '@/navigation';
import { currentSession } from '@/session';
import { useText } from '@/texts';
import { AUTHENTICATOR_ACTION_KEY } from '../authenticator/bindAuthenticator';
import { storeAuthenticatorKey } from '../authenticator/storedAuthenticatorKey';
import { ChangePage } from '../changes/ChangePage';
import { changeSecuritySetting } from '../changes/changeSecuritySetting';
import { newAuthenticatorLookUp } from '../changes/protection.lookUp';
import { verifyByCaptcha } from '../changes/verifications';

/**
 * Page for replacing the authenticator. The old one stays valid until the exchange has accepted a
 * code of the new one.
 */
export function AuthenticatorChangeScreen({ binding }: ScreenProps<'/googleVerificationChange'>) {
  const t = useText();
  return (
    <ChangePage
      title={t('mine_secureModifyBindingGa')}
      warning={t('security_authenticatorTips')}
      rows={[
        { name: 'newGoogleCode', type: 'google', title: t('mine_newGoogleVerificationCode') },
        { name: 'googleCode', type: 'google', title: t('mine_oldGoogleVerificationCode') },
      ]}
      onChanged={() => returnToPageBefore('/googleVerification')}
      submit={async (codes, display) => {
        const session = currentSession();
        storeAuthenticatorKey(session, binding, { isChange: true });
        const lookUp = newAuthenticatorLookUp({ uid: session.uid });
        let unknownOutcomeRead: Promise<void> | undefined;
        const isChanged = await changeSecuritySetting(
          {
            key: AUTHENTICATOR_ACTION_KEY,
            path: '/spot/api/user/reset_google_verify',
            body: { ...codes, newGoogleKey: binding.googleKey },
            lookUp,
            verification: verifyByCaptcha,
          },
          {
            ...display,
            onUnknown() {
              unknownOutcomeRead = showUnknownOutcome(lookUp);
              return unknownOutcomeRead;
            },
          },
        );
        if (!unknownOutcomeRead) return isChanged;
        // The page then closes, as another attempt needs a new key.
        await unknownOutcomeRead;
        return true;
      }}
    />
  );
}

import { type PageArguments, returnToPageBefore } from '@/navigation';
import { useText } from '@/texts';
import { ChangePage } from '../changes/ChangePage';
import { sendGuardedChange } from '../changes/sendGuardedChange';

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
      submit={(codes, refuse) =>
        sendGuardedChange({
          path: '/spot/api/user/reset_google_verify',
          body: { ...codes, newGoogleKey: binding.googleKey },
          isDone: null,
          unknown: 'security_authenticatorUnknown',
          onRefused: refuse,
        })
      }
    />
  );
}

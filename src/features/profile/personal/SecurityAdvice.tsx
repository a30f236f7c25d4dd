import { ShieldAlert } from 'lucide-react';
import { Fragment } from 'react';
import { securityLevelOf, useVerificationMethods, type VerificationMethods } from '@/data/security';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

const missingMethodsOf = ({
  hasPasskey,
  hasAuthenticator,
  checksMobile,
  email,
}: VerificationMethods) =>
  [
    {
      isMissing: !hasPasskey,
      label: 'home_securityPasskey',
      open: () => push('/passkeyHomeScreen'),
    },
    {
      isMissing: !hasAuthenticator,
      label: 'home_securityGoogleAuth',
      open: () => push('/googleVerification'),
    },
    {
      isMissing: !checksMobile,
      label: 'home_securitySmsCode',
      open: () => push('/phoneVerification'),
    },
    {
      isMissing: email === null,
      label: 'home_securityEmailCode',
      open: () => push('/emailVerification'),
    },
  ].filter(({ isMissing }) => isMissing);

/** Lists the verification methods that the user hasn't set up, with links to do so. */
export function SecurityAdvice() {
  const t = useText();
  const methods = useVerificationMethods();
  const missing = missingMethodsOf(methods);
  if (missing.length === 0) return null;
  const isWeak = securityLevelOf(methods) === 'low';
  return (
    <div className="mt-2 flex gap-2.5 rounded-xl border bg-surface px-3 pt-3 pb-1">
      <Icon icon={ShieldAlert} className={isWeak ? 'text-warning' : 'text-accent'} />
      <div className="min-w-0 flex-1">
        <p className="text-12">
          {t(isWeak ? 'home_securityWeakPrompt' : 'home_securityRecommendations')}
        </p>
        <p className="mt-1 flex flex-wrap items-center text-12 text-accent">
          {missing.map(({ label, open }, index) => (
            <Fragment key={label}>
              {index > 0 && <span className="mx-2 h-3 w-px bg-accent/40" />}
              <PressableSurface onClick={open} className="touch-target min-h-8 rounded">
                {t(label)}
              </PressableSurface>
            </Fragment>
          ))}
        </p>
      </div>
    </div>
  );
}

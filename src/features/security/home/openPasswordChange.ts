import { push } from '@/navigation';
import { requireFactor } from '../changes/requireFactor';

/** The exchange wants both factors for it. Who lacks one is told which. */
export async function openPasswordChange() {
  const message = 'security_passwordNeeds';
  const hasBoth =
    (await requireFactor(({ hasAuthenticator }) => hasAuthenticator, {
      title: 'mine_secureGoogleVerificationBindTips',
      message,
      location: '/googleVerification',
    })) &&
    (await requireFactor(({ mobile }) => mobile !== null, {
      title: 'mine_securePhoneVerificationBindTips',
      message,
      location: '/phoneVerification',
    }));
  if (hasBoth) void push('/passwordUpdateScreen');
}

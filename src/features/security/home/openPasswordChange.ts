import { push } from '@/navigation';
import { requireFactor } from '../changes/requireFactor';

/**
 * Opens the page for changing the password. The exchange requires an authenticator and a phone
 * number for that. If one is missing, offers to link it.
 */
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

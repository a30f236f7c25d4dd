import { protectionOf } from '@/data/security';
import { push } from '@/navigation';
import { currentSession } from '@/session';
import { offerFactor } from '../changes/offerFactor';

/** The exchange wants both factors for it. Who lacks one is told which. */
export function openPasswordChange() {
  const { hasAuthenticator, mobile } = protectionOf(currentSession().user);
  const message = 'security_passwordNeeds';
  if (!hasAuthenticator) {
    const title = 'mine_secureGoogleVerificationBindTips';
    return offerFactor({ title, message, location: '/googleVerification' });
  }
  if (!mobile) {
    const title = 'mine_securePhoneVerificationBindTips';
    return offerFactor({ title, message, location: '/phoneVerification' });
  }
  return push('/passwordUpdateScreen');
}

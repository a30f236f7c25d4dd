import { protectionOf } from '@/data/security';
import { currentSession } from '@/session';
import { changeProtection } from '../changes/changeProtection';
import { offerFactor } from '../changes/offerFactor';
import { proveByCodes } from '../changes/proofs';
import { findQuickWithdrawal } from './quickWithdrawal.lookUp';

/**
 * What the user tapped for is sent, whatever has changed since. Answers whether it holds now. Who
 * switches it off waits for nothing: from `onWaiting` on, with its answer late or lost, he may do so again.
 */
export async function changeQuickWithdrawal(
  isOn: boolean,
  limit: string | null,
  onWaiting = () => {},
): Promise<boolean> {
  if (!protectionOf(currentSession().user).hasAuthenticator) {
    await offerFactor({
      message: isOn ? 'mine_secureGoogleVerificationBindTips' : 'security_quickOffTips',
      location: '/googleVerification',
    });
    return false;
  }
  return changeProtection({
    key: isOn ? 'quickWithdrawal' : 'no quick withdrawal',
    path: '/web/api/v1/withdraw/config/fast_withdraw',
    body: { fastWithdrawSwitch: Number(isOn), withdrawValuationPerTimeLimit: limit ?? '' },
    find: findQuickWithdrawal({ isOn, limit }),
    ...(!isOn && { mayRepeat: true, onLate: onWaiting, onSearch: onWaiting }),
    proof: proveByCodes([{ type: 'google' }], ({ googleCode = '' }) => ({
      emailCode: '',
      googleCode,
      smsCode: '',
    })),
  });
}

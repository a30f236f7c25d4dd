import { queryOptions } from '@tanstack/react-query';
import { protectionOf } from '@/data/security';
import { Decimal } from '@/lib/decimal';
import { currentSession } from '@/session';
import { changeProtection } from '../changes/changeProtection';
import { offerFactor } from '../changes/offerFactor';
import { proveByCodes } from '../changes/proofs';
import { fetchSettings } from './fetchSettings';
import { findQuickWithdrawal } from './quickWithdrawal.lookUp';

/** In USDT. */
export const quickWithdrawalQuery = queryOptions({
  queryKey: ['quickWithdrawal'],
  queryFn: fetchSettings,
});

/** Never more than there is. */
export const wholeUsdt = (amount: string | null) =>
  amount === null ? '--' : `${new Decimal(amount).toFixed(0, Decimal.ROUND_DOWN)} USDT`;

/** What the user tapped for is sent, whatever has changed since. Answers whether it holds now. */
export async function changeQuickWithdrawal(isOn: boolean, limit: string | null): Promise<boolean> {
  if (!protectionOf(currentSession().user).hasAuthenticator) {
    await offerFactor({
      message: 'mine_secureGoogleVerificationBindTips',
      location: '/googleVerification',
    });
    return false;
  }
  return changeProtection({
    path: '/web/api/v1/withdraw/config/fast_withdraw',
    body: { fastWithdrawSwitch: Number(isOn), withdrawValuationPerTimeLimit: limit ?? '' },
    find: findQuickWithdrawal({ isOn, limit }),
    proof: proveByCodes([{ type: 'google' }], ({ googleCode = '' }) => ({
      emailCode: '',
      googleCode,
      smsCode: '',
    })),
  });
}

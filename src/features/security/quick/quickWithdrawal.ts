import type { QueryClient } from '@tanstack/react-query';
import { quickWithdrawalQuery } from '@/data/withdrawals';
import { changeProtection } from '../changes/changeProtection';
import { proveByCodes } from '../changes/proofs';
import { requireFactor } from '../changes/requireFactor';
import { findQuickWithdrawal } from './quickWithdrawal.lookUp';

/** Only a code of the authenticator changes it. */
export const mayChangeQuickWithdrawal = (isOn: boolean): Promise<boolean> =>
  requireFactor(({ hasAuthenticator }) => hasAuthenticator, {
    message: isOn ? 'mine_secureGoogleVerificationBindTips' : 'security_quickOffTips',
    location: '/googleVerification',
  });

/** A lost "off" would be undone by what switches it on, as each limit does. */
const OFF = 'no quick withdrawal';

/**
 * What the user tapped for is sent, whatever has changed since. Answers whether it holds now. Who
 * switches it off waits for nothing: from `onWaiting` on, with its answer late or lost, he may do so again.
 */
export async function changeQuickWithdrawal(
  client: QueryClient,
  { isOn, limit }: { readonly isOn: boolean; readonly limit: string | null },
  onWaiting = () => {},
): Promise<boolean> {
  if (!(await mayChangeQuickWithdrawal(isOn))) return false;
  const isDone = await changeProtection({
    key: isOn ? 'quickWithdrawal' : OFF,
    awaits: isOn ? [OFF] : [],
    path: '/web/api/v1/withdraw/config/fast_withdraw',
    body: {
      fastWithdrawSwitch: Number(isOn),
      withdrawValuationPerTimeLimit: limit ?? '',
    },
    find: findQuickWithdrawal({ isOn, limit }),
    ...(!isOn && { mayRepeat: true, onLate: onWaiting, onSearch: onWaiting }),
    proof: proveByCodes([{ type: 'google' }], ({ googleCode = '' }) => ({
      emailCode: '',
      googleCode,
      smsCode: '',
    })),
  });
  // Also while it can't be loaded anew.
  if (isDone) {
    client.setQueryData(
      quickWithdrawalQuery.queryKey,
      (before) => before && { ...before, isOn, perWithdrawal: limit },
    );
  }
  return isDone;
}

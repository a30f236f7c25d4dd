import type { QueryClient } from '@tanstack/react-query';
import { quickWithdrawalSettingsQuery } from '@/data/withdrawals';
import { changeSecuritySetting } from '../changes/changeSecuritySetting';
import { requireFactor } from '../changes/requireFactor';
import { verifyByCodes } from '../changes/verifications';
import { quickWithdrawalLookUp } from './quickWithdrawal.lookUp';

/**
 * Returns whether the user has an authenticator, which every change of quick withdrawal requires.
 * If not, offers to link one.
 */
export const requireAuthenticator = (shouldBeOn: boolean): Promise<boolean> =>
  requireFactor(({ hasAuthenticator }) => hasAuthenticator, {
    message: shouldBeOn ? 'mine_secureGoogleVerificationBindTips' : 'security_quickOffTips',
    location: '/googleVerification',
  });

/**
 * Key for turning quick withdrawal off. While that is pending, actions that turn it on, such as
 * setting a limit, are refused, as they would undo it.
 */
const TURN_OFF_KEY = 'no quick withdrawal';

/**
 * Sets quick withdrawal to what the user has tapped, even if it was changed elsewhere in the
 * meantime. Returns whether that succeeded. If the response to turning it off is late or missing,
 * calls `onWaiting`: the user can then try again.
 */
export async function changeQuickWithdrawal(
  client: QueryClient,
  { isOn, limit }: { readonly isOn: boolean; readonly limit: string | null },
  onWaiting = () => {},
): Promise<boolean> {
  if (!(await requireAuthenticator(isOn))) return false;
  const isDone = await changeSecuritySetting({
    key: isOn ? 'quickWithdrawal' : TURN_OFF_KEY,
    awaits: isOn ? [TURN_OFF_KEY] : [],
    path: '/web/api/v1/withdraw/config/fast_withdraw',
    body: {
      fastWithdrawSwitch: Number(isOn),
      withdrawValuationPerTimeLimit: limit ?? '',
    },
    lookUp: quickWithdrawalLookUp({ isOn, limit }),
    ...(!isOn && { mayRepeat: true, onLate: onWaiting, onSearch: onWaiting }),
    verification: verifyByCodes([{ type: 'google' }], ({ googleCode = '' }) => ({
      emailCode: '',
      googleCode,
      smsCode: '',
    })),
  });
  // The new setting must be displayed even if it can't be reloaded.
  if (isDone) {
    client.setQueryData(
      quickWithdrawalSettingsQuery.queryKey,
      (before) => before && { ...before, isOn, perWithdrawal: limit },
    );
  }
  return isDone;
}

import { queryOptions } from '@tanstack/react-query';
import { protectionOf } from '@/data/security';
import { Decimal } from '@/lib/decimal';
import { decimalOrNull, decimalText, integer, lenientList, record } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';
import { currentSession } from '@/session';
import { changeWithCodes } from '../changes/changeWithCodes';
import { offerFactor } from '../changes/offerFactor';

const ON = 1;

const readSettings = record({
  fastWithdrawSwitch: integer,
  withdrawValuationPerDayLimit: decimalOrNull,
  /** None before the user has chosen one. */
  withdrawValuationPerTimeLimit: decimalOrNull,
  withdrawValuationPerTimeLimitArray: lenientList(decimalText),
});

async function fetchSettings() {
  const sent = await get('/web/api/v1/withdraw/config/get_fast_withdraw', {
    read: readSettings,
  }).then(dataOrThrow);
  return {
    isOn: sent.fastWithdrawSwitch === ON,
    perDay: sent.withdrawValuationPerDayLimit,
    perWithdrawal: sent.withdrawValuationPerTimeLimit,
    choices: sent.withdrawValuationPerTimeLimitArray,
  };
}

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
  return changeWithCodes([{ type: 'google' }], ({ googleCode = '' }) => ({
    path: '/web/api/v1/withdraw/config/fast_withdraw',
    body: {
      fastWithdrawSwitch: Number(isOn),
      withdrawValuationPerTimeLimit: limit ?? '',
      emailCode: '',
      googleCode,
      smsCode: '',
    },
    async isDone() {
      const now = await fetchSettings();
      return now.isOn === isOn && now.perWithdrawal === limit;
    },
  }));
}

import { decimalOrNull, decimalText, integer, lenientList, record } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';

const ON = 1;

const readSettings = record({
  fastWithdrawSwitch: integer,
  withdrawValuationPerDayLimit: decimalOrNull,
  /** None before the user has chosen one. */
  withdrawValuationPerTimeLimit: decimalOrNull,
  withdrawValuationPerTimeLimitArray: lenientList(decimalText),
});

export async function fetchSettings() {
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

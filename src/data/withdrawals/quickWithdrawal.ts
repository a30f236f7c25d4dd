import { queryOptions } from '@tanstack/react-query';
import { Decimal, toDecimalOrZero } from '@/lib/decimal';
import { decimalOrNull, decimalText, integer, lenientList, record } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';

const ON = 1;

const readSettings = record({
  /** Always sent with the others: without it nobody knows whether it is off. */
  fastWithdrawSwitch: integer,
  withdrawValuationPerDayLimit: decimalOrNull,
  /** None, or 0, before the user has chosen one. */
  withdrawValuationPerTimeLimit: decimalOrNull,
  withdrawValuationPerTimeLimitArray: lenientList(decimalText),
});

/** Before anybody has set anything there is nothing to send. */
const UNSET: ReturnType<typeof readSettings> = readSettings({ fastWithdrawSwitch: 0 });

/** How much leaves for trusted targets without a proof, in USDT, and whether anything does. */
export async function fetchQuickWithdrawal() {
  const sent = await get('/web/api/v1/withdraw/config/get_fast_withdraw', {
    read: readSettings,
  }).then((answer) => dataOrThrow(answer, UNSET));
  const limit = sent.withdrawValuationPerTimeLimit;
  return {
    isOn: sent.fastWithdrawSwitch === ON,
    perDay: sent.withdrawValuationPerDayLimit,
    perWithdrawal: toDecimalOrZero(limit).gt(0) ? limit : null,
    choices: sent.withdrawValuationPerTimeLimitArray,
  };
}

export const quickWithdrawalQuery = queryOptions({
  queryKey: ['quickWithdrawal'],
  queryFn: fetchQuickWithdrawal,
});

/** Never more than there is. */
export const wholeUsdt = (amount: string | null) =>
  amount === null ? '--' : `${new Decimal(amount).toFixed(0, Decimal.ROUND_DOWN)} USDT`;

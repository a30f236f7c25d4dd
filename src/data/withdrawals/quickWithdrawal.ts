import { queryOptions } from '@tanstack/react-query';
import { Decimal, toDecimalOrZero } from '@/lib/decimal';
import { decimalOrNull, decimalText, integer, lenientList, record } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';

const ON = 1;

const readSettings = record({
  /**
   * Required, because a missing value doesn't mean that quick withdrawals are off. The exchange
   * always sends it with the other fields.
   */
  fastWithdrawSwitch: integer,
  withdrawValuationPerDayLimit: decimalOrNull,
  /** Null or 0 until the user has chosen a limit. */
  withdrawValuationPerTimeLimit: decimalOrNull,
  withdrawValuationPerTimeLimitArray: lenientList(decimalText),
});

/** The exchange sends no data until the user has configured quick withdrawals. */
const DEFAULT_SETTINGS: ReturnType<typeof readSettings> = readSettings({ fastWithdrawSwitch: 0 });

/**
 * Loads the settings for withdrawals to trusted addresses and users, which need no verification up
 * to a limit. Amounts are in USDT.
 */
export async function fetchQuickWithdrawalSettings() {
  const settings = await get('/web/api/v1/withdraw/config/get_fast_withdraw', {
    read: readSettings,
  }).then((response) => dataOrThrow(response, DEFAULT_SETTINGS));
  const limit = settings.withdrawValuationPerTimeLimit;
  return {
    isOn: settings.fastWithdrawSwitch === ON,
    perDay: settings.withdrawValuationPerDayLimit,
    perWithdrawal: toDecimalOrZero(limit).gt(0) ? limit : null,
    choices: settings.withdrawValuationPerTimeLimitArray,
  };
}

export const quickWithdrawalSettingsQuery = queryOptions({
  queryKey: ['quickWithdrawal'],
  queryFn: fetchQuickWithdrawalSettings,
});

/** Rounds down, so that the displayed limit is never too high. */
export const formatWholeUsdt = (amount: string | null) =>
  amount === null ? '--' : `${new Decimal(amount).toFixed(0, Decimal.ROUND_DOWN)} USDT`;

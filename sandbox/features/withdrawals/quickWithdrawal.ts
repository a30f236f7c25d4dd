import { Decimal } from '@/lib/decimal';
import type { QuickLimits } from '@/lib/withdrawals';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { defineAccountState } from '../state';

/** Maximum sum of quick withdrawals within a day, in USDT. */
const DAILY_LIMIT = '1000';
/** Limits per withdrawal that the user can choose from, in USDT. */
export const QUICK_LIMITS: readonly string[] = ['100', '200', '500'];

/** Settings for withdrawals without verification: small amounts to trusted addresses and users. */
export const quickWithdrawalOf = defineAccountState('quick withdrawal', () => ({
  isOn: false,
  perWithdrawal: '500',
}));

/** Returns null while quick withdrawals are turned off. */
export function quickLimits(exchange: Exchange, account: Account): QuickLimits | null {
  const { isOn, perWithdrawal } = quickWithdrawalOf(exchange, account);
  return isOn
    ? { perWithdrawal: new Decimal(perWithdrawal), perDay: new Decimal(DAILY_LIMIT) }
    : null;
}

export function quickWithdrawalResponse(exchange: Exchange, account: Account) {
  const { isOn, perWithdrawal } = quickWithdrawalOf(exchange, account);
  return {
    fastWithdrawSwitch: isOn ? 1 : 0,
    withdrawValuationPerTimeLimit: perWithdrawal,
    withdrawValuationPerDayLimit: DAILY_LIMIT,
    withdrawValuationPerTimeLimitArray: QUICK_LIMITS,
  };
}

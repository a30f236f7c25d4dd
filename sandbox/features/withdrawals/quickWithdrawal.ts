import { Decimal } from '@/lib/decimal';
import type { QuickLimits } from '@/lib/withdrawals';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { accountState } from '../state';

const PER_DAY = '1000';
/** What the user can choose from for a single withdrawal. */
export const QUICK_LIMITS: readonly string[] = ['100', '200', '500'];

/** Small sums to trusted addresses and users, without proof: off until the user turns it on. */
export const quickWithdrawalOf = accountState('quick withdrawal', () => ({
  isOn: false,
  perWithdrawal: '500',
}));

/** Null while it is off. */
export function quickLimits(exchange: Exchange, account: Account): QuickLimits | null {
  const { isOn, perWithdrawal } = quickWithdrawalOf(exchange, account);
  return isOn ? { perWithdrawal: new Decimal(perWithdrawal), perDay: new Decimal(PER_DAY) } : null;
}

export function quickWithdrawalAnswer(exchange: Exchange, account: Account) {
  const { isOn, perWithdrawal } = quickWithdrawalOf(exchange, account);
  return {
    fastWithdrawSwitch: isOn ? 1 : 0,
    withdrawValuationPerTimeLimit: perWithdrawal,
    withdrawValuationPerDayLimit: PER_DAY,
    withdrawValuationPerTimeLimitArray: QUICK_LIMITS,
  };
}

import { onSessionEnd, provideBalance } from '@/session';
import type { AccountTotals } from './AccountTotals';

let totalUsdt: string | null = null;

provideBalance(() => totalUsdt);
onSessionEnd(() => {
  totalUsdt = null;
});

/**
 * Remembers the total value for the list of accounts on this device. The list shows what each
 * account was worth when it was last used.
 */
export function rememberTotal(totals: AccountTotals): AccountTotals {
  totalUsdt = totals.totalbalanceUsdt;
  return totals;
}

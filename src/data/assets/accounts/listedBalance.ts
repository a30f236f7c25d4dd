import { onSignedIn, provideBalance } from '@/session';
import type { AccountTotals } from './AccountTotals';

let totalUsdt: string | null = null;

provideBalance(() => totalUsdt);
onSignedIn(() => () => {
  totalUsdt = null;
});

/** The list of accounts on this device shows what each was worth when it was last in use. */
export function keepListedBalance(totals: AccountTotals): AccountTotals {
  totalUsdt = totals.totalbalanceUsdt;
  return totals;
}

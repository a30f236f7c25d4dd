import { useCoinBalance } from '@/data/assets/accounts';
import { toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';

/** Whether the spot account, as far as it is known, holds less USDT than this. */
export function useLacksSpot(amount: string): boolean {
  const available = tryParseDecimal(useCoinBalance('USDT')?.normalBalance);
  return available !== null && toDecimalOrZero(amount).gt(available);
}

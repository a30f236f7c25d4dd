import { useCoinBalance } from '@/data/assets/accounts';
import { toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';

/**
 * Returns whether the spot account has less USDT than `amount`. False if the balance isn't known.
 */
export function useLacksSpotBalance(amount: string): boolean {
  const available = tryParseDecimal(useCoinBalance('USDT')?.normalBalance);
  return available !== null && toDecimalOrZero(amount).gt(available);
}

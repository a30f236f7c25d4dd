import { useQuery } from '@tanstack/react-query';
import { copyKey, copyLimits } from '@/data/copying/copies';
import type { LeaderProfile } from '@/data/copying/leaders';
import { useIsSending } from '@/data/sending';
import { isInRange, startRange } from '@/lib/copying';
import { toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { useLacksSpot } from './useLacksSpot';

/** Says what is wrong with the amount of a new copy. What isn't known here the exchange checks. */
export function useAmountProblem({ uid, minSmartFollowAmount }: LeaderProfile, typed: string) {
  const t = useText();
  const limits = useQuery(copyLimits).data;
  const amount = tryParseDecimal(typed);
  // What is on its way may have left the spot account already.
  const isSending = useIsSending(copyKey(uid));
  const lack = useLacksSpot(typed) && !isSending ? t('trade_insufficientBalance1') : null;
  if (!amount?.gt(0)) return t('trade_enterCopyAmount');
  if (!limits) return lack;
  const { followCapitalMin, followCapitalMax } = limits;
  const exchange = {
    least: toDecimalOrZero(followCapitalMin),
    most: tryParseDecimal(followCapitalMax) ?? amount,
  };
  const range = startRange(exchange, toDecimalOrZero(minSmartFollowAmount));
  if (isInRange(amount, range)) return lack;
  return t('trade_copyPleaseEnterMinMaxAmount', {
    min: formatDecimal(range.least, 2),
    max: followCapitalMax === null ? '--' : formatDecimal(followCapitalMax, 2),
  });
}

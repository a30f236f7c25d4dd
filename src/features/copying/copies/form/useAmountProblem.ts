import { useQuery } from '@tanstack/react-query';
import { copyActionKey, copyLimitsQuery } from '@/data/copying/copies';
import type { LeaderProfile } from '@/data/copying/leaders';
import { useIsSending } from '@/data/sending';
import { initialAmountRange, isInRange } from '@/lib/copying';
import { toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { useLacksSpotBalance } from './useLacksSpotBalance';

/**
 * Returns an error message for the amount of a new copy, or null. Limits that aren't loaded yet are
 * left to the exchange.
 */
export function useAmountProblem({ uid, minSmartFollowAmount }: LeaderProfile, typed: string) {
  const t = useText();
  const limits = useQuery(copyLimitsQuery).data;
  const amount = tryParseDecimal(typed);
  // A pending request may already have taken the amount from the spot account.
  const isSending = useIsSending(copyActionKey(uid));
  const balanceProblem =
    useLacksSpotBalance(typed) && !isSending ? t('trade_insufficientBalance1') : null;
  if (!amount?.gt(0)) return t('trade_enterCopyAmount');
  if (!limits) return balanceProblem;
  const { followCapitalMin, followCapitalMax } = limits;
  const exchangeLimits = {
    min: toDecimalOrZero(followCapitalMin),
    max: tryParseDecimal(followCapitalMax) ?? amount,
  };
  const range = initialAmountRange(exchangeLimits, toDecimalOrZero(minSmartFollowAmount));
  if (isInRange(amount, range)) return balanceProblem;
  return t('trade_copyPleaseEnterMinMaxAmount', {
    min: formatDecimal(range.min, 2),
    max: followCapitalMax === null ? '--' : formatDecimal(followCapitalMax, 2),
  });
}

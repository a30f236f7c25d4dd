import type { BatchRedemptionResponse, Redemption } from '@/data/earn';
import { toDecimalOrZero } from '@/lib/decimal';
import { redeemedAmount } from '@/lib/earn';
import { l10nTranslate } from '@/texts';
import { formatEarnAmount } from '@/views/earn';
import type { RedemptionResult } from './RedemptionResult';

/**
 * Returns the amount that reaches the spot account. It can be slightly less than the typed one (see
 * `roundRedemption`).
 */
export const arrivingAmountOf = ({ position, amount }: Redemption) => ({
  coin: position.symbol,
  amount: formatEarnAmount(redeemedAmount(amount, toDecimalOrZero(position.totalAmount))),
});

/** Some refusals contain no position ID, only the product name. */
function findRefused(
  redemptions: readonly Redemption[],
  { positionId, productName, redeemAmount }: BatchRedemptionResponse['results'][number],
) {
  if (positionId) return redemptions.find(({ position }) => position.positionId === positionId);
  const sameName = redemptions.filter(({ position }) => position.productName === productName);
  return sameName.find(({ amount }) => redeemAmount && amount.eq(redeemAmount)) ?? sameName[0];
}

/**
 * Returns what the result page shows after several positions were redeemed.
 *
 * If nothing was refused, every position counts as redeemed: the response may omit some, or be
 * missing. If some were refused, none is listed as redeemed, as the response may omit those too.
 */
export function summarizeRedemptions(
  redemptions: readonly Redemption[],
  results: BatchRedemptionResponse['results'] = [],
): RedemptionResult {
  const refusals = results.filter(({ status }) => status === 'FAILED');
  if (refusals.length === 0) {
    return {
      status: 'success',
      arrived: redemptions.map(arrivingAmountOf),
      refused: [],
      isSeveral: true,
    };
  }
  let remaining = redemptions;
  const refused = refusals.map((result) => {
    const found = findRefused(remaining, result);
    remaining = remaining.filter((redemption) => redemption !== found);
    const name = found?.position.productName || found?.position.symbol || result.productName;
    return { name, reason: result.errorMessage };
  });
  const status = refusals.length === results.length ? 'failed' : 'partialFailed';
  return { status, arrived: [], refused, isSeveral: true };
}

/**
 * Returns the refusals as text, for users who have left the page or restarted the app. Undefined if
 * nothing was refused.
 */
export const refusalText = ({ refused }: RedemptionResult): string | undefined =>
  refused.length === 0
    ? undefined
    : [
        l10nTranslate('assets_redeemPartialFailedProductsTitle'),
        ...refused.map(({ name, reason }) => [name, reason].filter(Boolean).join(': ')),
      ].join('\n');

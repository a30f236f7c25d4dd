import type { Redemption, RedemptionResults } from '@/data/earn';
import { toDecimalOrZero } from '@/lib/decimal';
import { redeemedOf } from '@/lib/earn';
import { l10nTranslate } from '@/texts';
import { earnAmount } from '@/views/earn';
import type { Redeemed } from './Redeemed';

/** What reaches the spot account, which can be a little less than was typed. */
export const arrivingOf = ({ position, amount }: Redemption) => ({
  coin: position.symbol,
  amount: earnAmount(redeemedOf(amount, toDecimalOrZero(position.totalAmount))),
});

/** Some refusals name no position, but its product. */
function findRefused(
  wanted: readonly Redemption[],
  { positionId, productName, redeemAmount }: RedemptionResults['results'][number],
) {
  if (positionId) return wanted.find(({ position }) => position.positionId === positionId);
  const named = wanted.filter(({ position }) => position.productName === productName);
  return named.find(({ amount }) => redeemAmount && amount.eq(redeemAmount)) ?? named[0];
}

/**
 * Without a refusal all has arrived, whether the answer names it or not: a lost one has none to name. Beside one that
 * was refused nothing is said of the others, which the answer may not name either.
 */
export function outcomeOfSeveral(
  wanted: readonly Redemption[],
  results: RedemptionResults['results'] = [],
): Redeemed {
  const refusals = results.filter(({ status }) => status === 'FAILED');
  if (refusals.length === 0) {
    return { status: 'success', arrived: wanted.map(arrivingOf), refused: [], isSeveral: true };
  }
  let others = wanted;
  const refused = refusals.map((result) => {
    const found = findRefused(others, result);
    others = others.filter((one) => one !== found);
    const name = found?.position.productName || found?.position.symbol || result.productName;
    return { name, reason: result.errorMessage };
  });
  const status = refusals.length === results.length ? 'failed' : 'partialFailed';
  return { status, arrived: [], refused, isSeveral: true };
}

/** For who reads it elsewhere, or after a restart; undefined where nothing was refused. */
export const refusalText = ({ refused }: Redeemed): string | undefined =>
  refused.length === 0
    ? undefined
    : [
        l10nTranslate('assets_redeemPartialFailedProductsTitle'),
        ...refused.map(({ name, reason }) => [name, reason].filter(Boolean).join(': ')),
      ].join('\n');

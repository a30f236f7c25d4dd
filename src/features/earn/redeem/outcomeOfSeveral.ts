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

/** Without results a record was found for each of them. */
export function outcomeOfSeveral(
  wanted: readonly Redemption[],
  results: RedemptionResults['results'] = [],
): Redeemed {
  let arrived = wanted;
  const refused = results
    .filter(({ status }) => status === 'FAILED')
    .map((result) => {
      const found = findRefused(arrived, result);
      arrived = arrived.filter((one) => one !== found);
      const name = found?.position.productName || found?.position.symbol || result.productName;
      return { name, reason: result.errorMessage };
    });
  const hasFailed = refused.length > 0;
  return {
    status: hasFailed ? (arrived.length > 0 ? 'partialFailed' : 'failed') : 'success',
    arrived: arrived.map(arrivingOf),
    refused,
    isSeveral: true,
  };
}

/** For who reads it elsewhere, or after a restart; undefined where nothing was refused. */
export const refusalText = ({ refused }: Redeemed): string | undefined =>
  refused.length === 0
    ? undefined
    : [
        l10nTranslate('assets_redeemPartialFailedProductsTitle'),
        ...refused.map(({ name, reason }) => [name, reason].filter(Boolean).join(': ')),
      ].join('\n');

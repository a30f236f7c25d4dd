import type { Redemption, RedemptionResults } from '@/data/earn';
import { toDecimalOrZero } from '@/lib/decimal';
import { redeemedOf } from '@/lib/earn';
import { earnAmount } from '@/views/earn';
import type { Redeemed } from './Redeemed';

/** What reaches the spot account, which can be a little less than was typed. */
export const arrivingOf = ({ position, amount }: Redemption) => ({
  coin: position.symbol,
  amount: earnAmount(redeemedOf(amount, toDecimalOrZero(position.totalAmount))),
});

/** Without results a record was found for each of them. */
export function outcomeOfSeveral(
  wanted: readonly Redemption[],
  results: RedemptionResults['results'] = [],
): Redeemed {
  const failed = results.filter(({ status }) => status === 'FAILED');
  const isFailed = ({ position }: Redemption) =>
    failed.some(({ positionId }) => positionId === position.positionId);
  const arrived = wanted.filter((one) => !isFailed(one));
  const allFailed = failed.length > 0 && arrived.length === 0;
  return {
    status: failed.length === 0 ? 'success' : allFailed ? 'failed' : 'partialFailed',
    arrived: arrived.map(arrivingOf),
    refused: failed.map(({ positionId, productName, errorMessage }) => {
      const position = wanted.find((one) => one.position.positionId === positionId)?.position;
      return {
        name: position?.productName || position?.symbol || productName,
        reason: errorMessage,
      };
    }),
    isSeveral: true,
  };
}

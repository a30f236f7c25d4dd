import { queryOptions } from '@tanstack/react-query';
import { DAY } from '@/lib/dates';
import { lenientList, optionalRecord, record, textOrEmpty, wholeNumber } from '@/lib/read';
import { dataOrThrow, post, retryUntilLoaded } from '@/net/http';

const readType = record({ code: wholeNumber, name: textOrEmpty });
const readTypes = optionalRecord({ scenes: lenientList(readType) });

/** Kinds of transactions by which the exchange can filter its records. */
export const transactionTypesQuery = queryOptions({
  ...retryUntilLoaded,
  queryKey: ['futuresFundScenes'],
  staleTime: DAY,
  queryFn: async ({ signal }) => {
    const request = { body: {}, read: readTypes, signal };
    return dataOrThrow(await post('/futures/api/record/get_transaction_scenes', request)).scenes;
  },
});

/** Keys of the texts, by the exchange's code. */
const TEXT_KEYS: Readonly<Record<number, string>> = {
  1: 'assets_rollIn',
  2: 'assets_rollOut',
  3: 'trade_settleBuyPosition',
  4: 'trade_settleSellPosition',
  5: 'assets_fundingFee',
  6: 'assets_openPositionFee',
  7: 'assets_closePositionFee',
  8: 'trade_apportion',
  9: 'trade_commissionSharing',
  10: 'trade_bonusDistribution',
  11: 'trade_bonusRecovery',
  12: 'trade_publicPrivateTransfer',
  13: 'assets_closePnl',
};

/**
 * Returns the name of a kind of transaction. If the app doesn't know the code, this is the name
 * that the exchange has sent.
 */
export function transactionTypeName(
  code: number | null,
  name: string,
  t: (key: string) => string,
): string {
  const textKey = TEXT_KEYS[code ?? 0];
  return textKey ? t(textKey) : name || '--';
}

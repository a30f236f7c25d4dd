import { queryOptions } from '@tanstack/react-query';
import { DAY } from '@/lib/dates';
import { lenientList, optionalRecord, record, textOrEmpty, wholeNumber } from '@/lib/read';
import { dataOrThrow, post, untilLoaded } from '@/net/http';

const readScene = record({ code: wholeNumber, name: textOrEmpty });
const readScenes = optionalRecord({ scenes: lenientList(readScene) });

/** The kinds of movements that the exchange can narrow its records down to. */
export const fundScenes = queryOptions({
  ...untilLoaded,
  queryKey: ['futuresFundScenes'],
  staleTime: DAY,
  queryFn: async ({ signal }) => {
    const request = { body: {}, read: readScenes, signal };
    return dataOrThrow(await post('/futures/api/record/get_transaction_scenes', request)).scenes;
  },
});

/** The keys of their names among the texts, by the exchange's code. */
const LABELS: Readonly<Record<number, string>> = {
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

/** The exchange's own words stand in for what nobody here knows. */
export function fundSceneName(
  code: number | null,
  name: string,
  t: (key: string) => string,
): string {
  const label = LABELS[code ?? 0];
  return label ? t(label) : name || '--';
}

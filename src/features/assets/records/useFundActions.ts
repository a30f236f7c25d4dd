import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { useReloadBalances } from '@/data/assets/accounts';
import {
  depositSizesQuery,
  type FundRecord,
  fetchFundRecords,
  fundRecordId,
  fundRecordLists,
  isKnownSize,
  isOnItsWay,
  isOnlyOne,
} from '@/data/records/funds';
import { endOfDay, isInMilliseconds, startOfDay } from '@/lib/dates';
import { toDecimalOrZero } from '@/lib/decimal';
import { push } from '@/navigation';
import { serverDate } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import type { RowAction, TransactionDetails } from '@/views/records';
import { useTakeBack } from '@/views/withdrawals';
import { editCost } from '../coin/editCost';
import { detailsOf } from './fundDetails';

/** What can't be named can't be taken back. */
const isWaiting = ({ id, kind, status }: FundRecord) =>
  id !== '' && kind === 'withdrawalRecord' && status === 'pending';

/** What can't be named, or has no day, can't be found again. */
const canBeFollowed = ({ id, changeTimestamp, status }: FundRecord) =>
  id !== '' && isInMilliseconds(changeTimestamp) && isOnItsWay(status);

async function askAgain(record: FundRecord): Promise<FundRecord | undefined> {
  const { coinSymbol: coin, changeTimestamp } = record;
  const kind = record.kind === 'unknown' ? 'all' : record.kind;
  // Its time may be that of its last change.
  const time = { start: startOfDay(new Date(changeTimestamp)), end: endOfDay(serverDate()) };
  const records = await fetchFundRecords({ ...time, kind, coin });
  return records.find((one) => fundRecordId(one) === fundRecordId(record));
}

/** What the coins of a deposit have cost is known of a dollar. */
const hasCost = ({ kind, status, coinSymbol, changeAmount }: FundRecord) =>
  kind === 'externalDeposit' &&
  status === 'completed' &&
  coinSymbol.toUpperCase() !== 'USDT' &&
  toDecimalOrZero(changeAmount).gt(0);

/** What can be done with these records of the spot account. */
export function useFundActions(records: readonly FundRecord[]) {
  const client = useQueryClient();
  const reloadBalances = useReloadBalances();
  const takeBack = useTakeBack();
  const reload = () => {
    void client.invalidateQueries(fundRecordLists);
    void reloadBalances('spot', 'total');
  };

  const cancel = ({ id, changeAmount: amount, coinSymbol: coin }: FundRecord): Promise<boolean> =>
    takeBack({ kind: 'chain', id }, { amount, coin });
  const canceled = (record: FundRecord): FundRecord => ({
    ...record,
    status: 'canceled',
    stateDesc: l10nTranslate('assets_transactionWithdrawCanceled'),
    walletTimestamp: -1,
  });
  const openedOf = (record: FundRecord): TransactionDetails => {
    const undo = async () => ((await cancel(record)) ? detailsOf(canceled(record)) : null);
    const latest = async () => {
      const now = await askAgain(record).catch(() => undefined);
      return now ? openedOf(now) : null;
    };
    return {
      ...detailsOf(record, isWaiting(record) ? undo : undefined),
      ...(canBeFollowed(record) && { latest }),
    };
  };
  // They come with all deposits that there have ever been, page by page: once, also where other records follow.
  const [seesCost, setSeesCost] = useState(false);
  if (!seesCost && records.some(hasCost)) setSeesCost(true);
  const { data: sizes } = useQuery({ ...depositSizesQuery, enabled: seesCost });
  // One has come in since they were counted.
  const isOld = records.some((one) => hasCost(one) && sizes && !isKnownSize(one, sizes));
  useEffect(() => {
    if (isOld) void client.invalidateQueries(depositSizesQuery);
  }, [isOld, client]);
  const correctCost = async (deposit: FundRecord) => {
    // Another one may have come in meanwhile: it would be taken for this.
    const asked = client.fetchQuery({ ...depositSizesQuery, retry: false });
    const latest = await whileLoading(asked.catch(() => undefined));
    if (!latest) return showToast(l10nTranslate('common_networkError'), 'warning');
    if (!isOnlyOne(deposit, latest)) return;
    if (await editCost(deposit.coinSymbol, deposit.changeAmount ?? '')) reload();
  };

  return {
    /** Undefined for a movement of which nothing more is known. */
    openerOf(record: FundRecord): (() => void) | undefined {
      if (record.kind === 'unknown') return undefined;
      return () => void push('/assetsTransactionDetail', { details: openedOf(record) });
    },
    actionOf(record: FundRecord): RowAction | null {
      if (isWaiting(record)) return { kind: 'cancel', run: () => void cancel(record) };
      return hasCost(record) && isOnlyOne(record, sizes)
        ? { kind: 'cost', run: () => void correctCost(record) }
        : null;
    },
  };
}

import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { useReloadBalances } from '@/data/assets/accounts';
import {
  depositCountsQuery,
  type FundRecord,
  fetchFundRecords,
  fundRecordId,
  fundRecordQueryFilters,
  isDepositCounted,
  isUnfinishedFundStatus,
  isUniqueDeposit,
} from '@/data/records/funds';
import { endOfDay, isInMilliseconds, startOfDay } from '@/lib/dates';
import { toDecimalOrZero } from '@/lib/decimal';
import { push } from '@/navigation';
import { serverDate } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showToast } from '@/ui-kit/Toast/showToast';
import type { RowAction, TransactionDetails } from '@/views/records';
import { useCancelWithdrawal } from '@/views/withdrawals';
import { editDepositCost } from '../coin/editDepositCost';
import { detailsOf } from './fundDetails';

/** Returns whether the record is a withdrawal that can still be cancelled. That needs its ID. */
const canBeCancelled = ({ id, kind, status }: FundRecord) =>
  id !== '' && kind === 'withdrawalRecord' && status === 'pending';

/** Returns whether the record can still change, and can be found again by its ID and time. */
const canBeReloaded = ({ id, changeTimestamp, status }: FundRecord) =>
  id !== '' && isInMilliseconds(changeTimestamp) && isUnfinishedFundStatus(status);

async function reloadRecord(record: FundRecord): Promise<FundRecord | undefined> {
  const { coinSymbol: coin, changeTimestamp } = record;
  const kind = record.kind === 'unknown' ? 'all' : record.kind;
  // Search until today: the time of a record may change with each update.
  const time = { start: startOfDay(new Date(changeTimestamp)), end: endOfDay(serverDate()) };
  const records = await fetchFundRecords({ ...time, kind, coin });
  return records.find((candidate) => fundRecordId(candidate) === fundRecordId(record));
}

/** Returns whether the deposit has a cost to correct. USDT always costs one dollar. */
const hasCost = ({ kind, status, coinSymbol, changeAmount }: FundRecord) =>
  kind === 'externalDeposit' &&
  status === 'completed' &&
  coinSymbol.toUpperCase() !== 'USDT' &&
  toDecimalOrZero(changeAmount).gt(0);

/** Returns what the user can do with these records of the spot account. */
export function useFundActions(records: readonly FundRecord[]) {
  const client = useQueryClient();
  const reloadBalances = useReloadBalances();
  const cancelWithdrawal = useCancelWithdrawal();
  const reloadRecordsAndBalances = () => {
    void client.invalidateQueries(fundRecordQueryFilters);
    void reloadBalances('spot', 'total');
  };

  const cancel = ({ id, changeAmount: amount, coinSymbol: coin }: FundRecord): Promise<boolean> =>
    cancelWithdrawal({ kind: 'chain', id }, { amount, coin });
  const asCancelled = (record: FundRecord): FundRecord => ({
    ...record,
    status: 'canceled',
    stateDesc: l10nTranslate('assets_transactionWithdrawCanceled'),
    // Displayed as "--".
    walletTimestamp: -1,
  });
  const detailsWithActions = (record: FundRecord): TransactionDetails => {
    const cancelAndGetDetails = async () =>
      (await cancel(record)) ? detailsOf(asCancelled(record)) : null;
    const reload = async () => {
      const updated = await reloadRecord(record).catch(() => undefined);
      return updated ? detailsWithActions(updated) : null;
    };
    return {
      ...detailsOf(record, canBeCancelled(record) ? cancelAndGetDetails : undefined),
      ...(canBeReloaded(record) && { reload }),
    };
  };
  // Counting the deposits means loading all of them, page by page. Start when a deposit is
  // displayed, and keep the result when the list changes.
  const [hasShownCost, setHasShownCost] = useState(false);
  if (!hasShownCost && records.some(hasCost)) setHasShownCost(true);
  const { data: depositCounts } = useQuery({ ...depositCountsQuery, enabled: hasShownCost });
  // A deposit has arrived since the deposits were counted.
  const areCountsOutdated = records.some(
    (record) => hasCost(record) && depositCounts && !isDepositCounted(record, depositCounts),
  );
  useEffect(() => {
    if (areCountsOutdated) void client.invalidateQueries(depositCountsQuery);
  }, [areCountsOutdated, client]);
  const correctCost = async (deposit: FundRecord) => {
    // Count again: if another deposit of the same amount has arrived meanwhile, the exchange could
    // change the cost of the wrong one.
    const request = client.fetchQuery({ ...depositCountsQuery, retry: false });
    const latestCounts = await blockPageWhile(request.catch(() => undefined));
    if (!latestCounts) return showToast(l10nTranslate('common_networkError'), 'warning');
    if (!isUniqueDeposit(deposit, latestCounts)) return;
    if (await editDepositCost(deposit.coinSymbol, deposit.changeAmount ?? ''))
      reloadRecordsAndBalances();
  };

  return {
    /** Undefined for a record of an unknown kind, which has no further details. */
    openerOf(record: FundRecord): (() => void) | undefined {
      if (record.kind === 'unknown') return undefined;
      return () => void push('/assetsTransactionDetail', { details: detailsWithActions(record) });
    },
    actionOf(record: FundRecord): RowAction | null {
      if (canBeCancelled(record)) return { kind: 'cancel', run: () => void cancel(record) };
      return hasCost(record) && isUniqueDeposit(record, depositCounts)
        ? { kind: 'cost', run: () => void correctCost(record) }
        : null;
    },
  };
}

import { ACCOUNTS } from '@/data/assets/accounts';
import { formatAmountAndCoin } from '@/data/assets/display';
import { fetchFuturesTransactions } from '@/data/futures/records';
import { type FundKindFilter, fetchFundRecords, fundRecordId } from '@/data/records/funds';
import { defineLookUp, isCreatedWithin, titleWith } from '@/data/sending';
import { ACCOUNT_KINDS, type AccountKind } from '@/lib/accountKinds';
import type { DateRange } from '@/lib/dates';
import { toDecimalOrZero } from '@/lib/decimal';
import { roundTransferAmount } from '@/lib/transfers';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import type { Transfer } from './Transfer';

/**
 * If the account holds slightly less than requested, the exchange transfers what is there, down to
 * this fraction.
 */
const NEARLY_ALL = 0.99;

interface BalanceChange {
  readonly id: string;
  /** Negative if it has left the account. */
  readonly amount: string | null;
  readonly time: number | null;
  /** Whether the transfer can still fail. */
  readonly isPending?: boolean;
}

interface AccountRecords {
  /** Kind of the spot account's records for transfers to or from this account. */
  readonly spotKind: FundKindFilter | null;
  /** Loads transfers from this account's own records. Null if these contain no transfers. */
  readonly loadChanges:
    | ((
        transfer: Transfer,
        other: AccountKind,
        time: DateRange,
      ) => Promise<readonly BalanceChange[]>)
    | null;
}

/** Where the exchange records the transfers of each account. */
const RECORDS: Readonly<Record<AccountKind, AccountRecords>> = {
  spot: {
    spotKind: null,
    async loadChanges({ coin }, other, time) {
      const kind = RECORDS[other].spotKind;
      const records = kind ? await fetchFundRecords({ ...time, coin, kind }) : [];
      const moved = records.filter(({ status }) => status !== 'paidFailed');
      return moved.map((record) => ({
        id: fundRecordId(record),
        amount: record.changeAmount,
        time: record.changeTimestamp,
        // Some of these records have no state. They count as completed.
        isPending: record.state !== null && record.status !== 'completed',
      }));
    },
  },
  futures: {
    spotKind: 'futureTransfer',
    async loadChanges(transfer, _, time) {
      const { coin, from } = transfer;
      const kind = from === 'futures' ? 'transferOut' : 'transferIn';
      const funds = await fetchFuturesTransactions({ ...time, coin, kind });
      const changes = funds.map(({ id, amount, timeMillis }) => ({ id, amount, time: timeMillis }));
      return withoutSpotTransfers(changes, transfer, time);
    },
  },
  copying: { spotKind: null, loadChanges: null },
  earn: { spotKind: 'earn', loadChanges: null },
};

/**
 * Removes transfers between futures and spot. The futures records don't name the other account, but
 * a change that the spot records contain too must be one of these.
 */
async function withoutSpotTransfers(
  changes: readonly BalanceChange[],
  transfer: Transfer,
  time: DateRange,
) {
  const inTime = ({ time: moment }: BalanceChange) => isCreatedWithin(time, moment);
  const spotChanges = (await RECORDS.spot.loadChanges?.(transfer, 'futures', time)) ?? [];
  const spotAmounts = spotChanges.filter(inTime).map(({ amount }) => toDecimalOrZero(amount).neg());
  return changes.filter(inTime).filter(({ amount }) => {
    const index = spotAmounts.findIndex((spotAmount) => spotAmount.eq(toDecimalOrZero(amount)));
    if (index >= 0) spotAmounts.splice(index, 1);
    return index < 0;
  });
}

/** Returns the first of the two accounts that has records of transfers. */
const findAccountWithRecords = ({ from, to }: Transfer): AccountKind | undefined =>
  ACCOUNT_KINDS.find((kind) => (kind === from || kind === to) && RECORDS[kind].loadChanges);

async function findRecords(transfer: Transfer, time: DateRange) {
  const { from, to, amount, isAll } = transfer;
  const account = findAccountWithRecords(transfer);
  const loadChanges = account && RECORDS[account].loadChanges;
  if (!loadChanges) return [];
  const isOut = from === account;
  const change = roundTransferAmount(amount, from).times(isOut ? -1 : 1);
  const matchesAmount = (moved: string | null) => {
    const fraction = toDecimalOrZero(moved).div(change);
    return fraction.eq(1) || (isAll === true && fraction.gte(NEARLY_ALL) && fraction.lt(1));
  };
  const matching = (await loadChanges(transfer, isOut ? to : from, time)).filter(
    (record) => isCreatedWithin(time, record.time) && matchesAmount(record.amount),
  );
  const completed = matching.filter(({ isPending }) => !isPending);
  // The transfer is neither completed nor refused yet, so the search has to continue.
  if (matching.length > 0 && completed.length === 0) throw new Error('A transfer is still pending');
  return completed.map(({ id }) => id);
}

export const transferLookUp = defineLookUp('transfer', {
  title({ from, to, coin, amount }: Transfer) {
    const sum = formatAmountAndCoin({ coin, amount: roundTransferAmount(amount, from) });
    const [fromName, toName] = [from, to].map((kind) => l10nTranslate(ACCOUNTS[kind].label));
    const direction = l10nTranslate('sending_fromTo', { from: fromName ?? '', to: toName ?? '' });
    return titleWith(l10nTranslate('sending_transfer', sum), direction);
  },
  find: findRecords,
  openRecords: (transfer) =>
    push('/assetsTransaction', {
      type: findAccountWithRecords(transfer) ?? transfer.from,
      coin: transfer.coin,
    }),
});

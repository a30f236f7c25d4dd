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

interface Change {
  readonly id: string;
  /** Negative if it has left the account. */
  readonly amount: string | null;
  readonly time: number | null;
  /** Whether the transfer can still fail. */
  readonly isUnderWay?: boolean;
}

interface AccountTraces {
  /** Kind of the spot account's records for transfers to or from this account. */
  readonly inSpot: FundKindFilter | null;
  /** Loads transfers from this account's own records. Null if these contain no transfers. */
  readonly changes:
    | ((transfer: Transfer, other: AccountKind, time: DateRange) => Promise<readonly Change[]>)
    | null;
}

/** Where the exchange records the transfers of each account. */
const TRACES: Readonly<Record<AccountKind, AccountTraces>> = {
  spot: {
    inSpot: null,
    async changes({ coin }, other, time) {
      const kind = TRACES[other].inSpot;
      const records = kind ? await fetchFundRecords({ ...time, coin, kind }) : [];
      const moved = records.filter(({ status }) => status !== 'paidFailed');
      return moved.map((record) => ({
        id: fundRecordId(record),
        amount: record.changeAmount,
        time: record.changeTimestamp,
        // Some of these records have no state. They count as completed.
        isUnderWay: record.state !== null && record.status !== 'completed',
      }));
    },
  },
  futures: {
    inSpot: 'futureTransfer',
    async changes(transfer, _, time) {
      const { coin, from } = transfer;
      const kind = from === 'futures' ? 'out' : 'into';
      const funds = await fetchFuturesTransactions({ ...time, coin, kind });
      const changes = funds.map(({ id, amount, timeMillis }) => ({ id, amount, time: timeMillis }));
      return withoutSpot(changes, transfer, time);
    },
  },
  copying: { inSpot: null, changes: null },
  earn: { inSpot: 'earn', changes: null },
};

/**
 * Removes transfers between futures and spot. The futures records don't name the other account, but
 * a change that the spot records contain too must be one of these.
 */
async function withoutSpot(changes: readonly Change[], transfer: Transfer, time: DateRange) {
  const inTime = ({ time: moment }: Change) => isCreatedWithin(time, moment);
  const inSpot = (await TRACES.spot.changes?.(transfer, 'futures', time)) ?? [];
  const others = inSpot.filter(inTime).map(({ amount }) => toDecimalOrZero(amount).neg());
  return changes.filter(inTime).filter(({ amount }) => {
    const place = others.findIndex((other) => other.eq(toDecimalOrZero(amount)));
    if (place >= 0) others.splice(place, 1);
    return place < 0;
  });
}

/** Returns the first of the two accounts that has records of transfers. */
const findRecording = ({ from, to }: Transfer): AccountKind | undefined =>
  ACCOUNT_KINDS.find((kind) => (kind === from || kind === to) && TRACES[kind].changes);

async function findRecords(transfer: Transfer, time: DateRange) {
  const { from, to, amount, isAll } = transfer;
  const account = findRecording(transfer);
  const changes = account && TRACES[account].changes;
  if (!changes) return [];
  const isOut = from === account;
  const change = roundTransferAmount(amount, from).times(isOut ? -1 : 1);
  const isMeant = (moved: string | null) => {
    const part = toDecimalOrZero(moved).div(change);
    return part.eq(1) || (isAll === true && part.gte(NEARLY_ALL) && part.lt(1));
  };
  const alike = (await changes(transfer, isOut ? to : from, time)).filter(
    (record) => isCreatedWithin(time, record.time) && isMeant(record.amount),
  );
  const arrived = alike.filter(({ isUnderWay }) => !isUnderWay);
  // The transfer is neither completed nor refused yet, so the search has to continue.
  if (alike.length > 0 && arrived.length === 0) throw new Error('A transfer is still pending');
  return arrived.map(({ id }) => id);
}

export const transferLookUp = defineLookUp('transfer', {
  title({ from, to, coin, amount }: Transfer) {
    const sum = formatAmountAndCoin({ coin, amount: roundTransferAmount(amount, from) });
    const [start, end] = [from, to].map((account) => l10nTranslate(ACCOUNTS[account].label));
    const way = l10nTranslate('sending_fromTo', { from: start ?? '', to: end ?? '' });
    return titleWith(l10nTranslate('sending_transfer', sum), way);
  },
  find: findRecords,
  openRecords: (transfer) =>
    push('/assetsTransaction', {
      type: findRecording(transfer) ?? transfer.from,
      coin: transfer.coin,
    }),
});

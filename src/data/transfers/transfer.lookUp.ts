import { ACCOUNTS } from '@/data/assets/accounts';
import { shownSum } from '@/data/assets/display';
import { fetchFuturesFunds } from '@/data/futures/records';
import { type FundKindFilter, fetchFundRecords, fundRecordId } from '@/data/records/funds';
import { isMadeIn, lookUp, titleWith } from '@/data/sending';
import { ACCOUNT_KINDS, type AccountKind } from '@/lib/accountKinds';
import type { DateRange } from '@/lib/dates';
import { toDecimalOrZero } from '@/lib/decimal';
import { sentAmount } from '@/lib/transfers';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import type { Transfer } from './Transfer';

/** The exchange moves what is there, if it is no less than this part of what was asked for. */
const NEARLY_ALL = 0.99;

interface Change {
  readonly id: string;
  /** With a minus sign when it has left the account. */
  readonly amount: string | null;
  readonly time: number | null;
  /** It can still fail. */
  readonly isUnderWay?: boolean;
}

interface AccountTraces {
  /** How the spot account's records call a transfer between it and this account. */
  readonly inSpot: FundKindFilter | null;
  /** The transfers that this account's own records tell of; null where they tell of none. */
  readonly changes:
    | ((transfer: Transfer, other: AccountKind, time: DateRange) => Promise<readonly Change[]>)
    | null;
}

/** Where a transfer can be seen afterwards. */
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
        // Some exchanges tell no state of these.
        isUnderWay: record.state !== null && record.status !== 'completed',
      }));
    },
  },
  futures: {
    inSpot: 'futureTransfer',
    async changes(transfer, _, time) {
      const { coin, from } = transfer;
      const kind = from === 'futures' ? 'out' : 'into';
      const funds = await fetchFuturesFunds({ ...time, coin, kind });
      const changes = funds.map(({ id, amount, timeMillis }) => ({ id, amount, time: timeMillis }));
      return withoutSpot(changes, transfer, time);
    },
  },
  copying: { inSpot: null, changes: null },
  earn: { inSpot: 'earn', changes: null },
};

/**
 * The futures account's records don't say where something has gone: what the spot account tells of, too, was
 * another transfer.
 */
async function withoutSpot(changes: readonly Change[], transfer: Transfer, time: DateRange) {
  const inTime = ({ time: moment }: Change) => isMadeIn(time, moment);
  const inSpot = (await TRACES.spot.changes?.(transfer, 'futures', time)) ?? [];
  const others = inSpot.filter(inTime).map(({ amount }) => toDecimalOrZero(amount).neg());
  return changes.filter(inTime).filter(({ amount }) => {
    const place = others.findIndex((other) => other.eq(toDecimalOrZero(amount)));
    if (place >= 0) others.splice(place, 1);
    return place < 0;
  });
}

/** Of the two accounts, the first whose records tell of transfers. */
const findRecording = ({ from, to }: Transfer): AccountKind | undefined =>
  ACCOUNT_KINDS.find((kind) => (kind === from || kind === to) && TRACES[kind].changes);

async function findRecords(transfer: Transfer, time: DateRange) {
  const { from, to, amount, isAll } = transfer;
  const account = findRecording(transfer);
  const changes = account && TRACES[account].changes;
  if (!changes) return [];
  const isOut = from === account;
  const change = sentAmount(amount, from).times(isOut ? -1 : 1);
  const isMeant = (moved: string | null) => {
    const part = toDecimalOrZero(moved).div(change);
    return part.eq(1) || (isAll === true && part.gte(NEARLY_ALL) && part.lt(1));
  };
  const alike = (await changes(transfer, isOut ? to : from, time)).filter(
    (record) => isMadeIn(time, record.time) && isMeant(record.amount),
  );
  const arrived = alike.filter(({ isUnderWay }) => !isUnderWay);
  // Then it is neither done nor refused.
  if (alike.length > 0 && arrived.length === 0) throw new Error('a transfer is still under way');
  return arrived.map(({ id }) => id);
}

export const findTransfer = lookUp('transfer', {
  title({ from, to, coin, amount }: Transfer) {
    const sum = shownSum({ coin, amount: sentAmount(amount, from) });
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

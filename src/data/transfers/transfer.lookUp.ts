import { fetchFuturesFunds } from '@/data/futures/records';
import { fetchFundRecords } from '@/data/records/funds';
import { lookUp, timeSince } from '@/data/sending';
import type { AccountKind } from '@/lib/accountKinds';
import { toDecimalOrZero } from '@/lib/decimal';
import { sentAmount } from '@/lib/transfers';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import type { Transfer } from './Transfer';

/** The exchange moves what is there, if it is no less than this part of what was asked for. */
const NEARLY_ALL = 0.99;

/** A transfer is told by the records of an account that it leads to or from: one that has such. */
async function findRecords({ from, to, coin, amount, isAll }: Transfer, since: number) {
  const isAt = (account: AccountKind) => from === account || to === account;
  const time = timeSince(since);
  const known = isAt('spot') ? 'spot' : 'futures';
  // What leaves an account has a minus sign there.
  const change = sentAmount(amount).times(from === known ? -1 : 1);
  const isMeant = (moved: string | null) => {
    const part = toDecimalOrZero(moved).div(change);
    return part.eq(1) || (isAll === true && part.gte(NEARLY_ALL) && part.lt(1));
  };
  const records =
    known === 'spot'
      ? await spotChanges({ ...time, coin, kind: isAt('earn') ? 'earn' : 'futureTransfer' })
      : await futuresChanges({ ...time, coin, kind: from === known ? 'out' : 'into' });
  return records
    .filter((record) => (record.time ?? 0) >= since && isMeant(record.amount))
    .map(({ id }) => String(id));
}

async function spotChanges(filter: Parameters<typeof fetchFundRecords>[0]) {
  const records = await fetchFundRecords(filter);
  return records.map((one) => ({
    id: one.id,
    amount: one.changeAmount,
    time: one.changeTimestamp,
  }));
}

async function futuresChanges(filter: Parameters<typeof fetchFuturesFunds>[0]) {
  const funds = await fetchFuturesFunds(filter);
  return funds.map((one) => ({ id: one.id, amount: one.amount, time: one.timeMillis }));
}

export const findTransfer = lookUp('transfer', {
  title: ({ amount, coin }: Transfer) => l10nTranslate('sending_transfer', { amount, coin }),
  find: findRecords,
  openRecords: ({ from }) =>
    push('/assetsTransaction', { type: from === 'futures' ? 'futures' : 'spot' }),
});

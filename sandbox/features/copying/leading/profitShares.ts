import { DAY } from '@/lib/dates';
import type { Decimal } from '@/lib/decimal';
import { badParameter, dateField, integerField } from '../../../http/readBody';
import { readPage } from '../../../http/readPage';
import type { SignedInCall } from '../../../http/route';
import { sumOf, ZERO } from '../../../ledger/sumOf';
import { toUtcDay } from '../../assets/accounts/dayProfits';
import type { Copy } from '../copies/Copy';
import { type Leader, leaderByAccount } from '../leaders/Leader';
import { followerProfile } from '../leaders/leaderDetails';
import { activeLeader } from './leaderApplication';

/**
 * Returns the profit shares that were paid to the lead trader's spot account, from `from` up to but
 * not including `to`.
 */
const sharesPaidBetween = ({ exchange, account }: Leader, from: number, to: number) =>
  exchange.ledger
    .recordsOf(account)
    .filter(({ kind, time }) => kind === 'profit share' && time >= from && time < to);

/** Lists amounts by follower. Several copies of the same follower are added up. */
function listByFollower(
  call: SignedInCall,
  leader: Leader | null,
  amountOf: (copy: Copy) => Decimal,
) {
  const copies = leader?.copies ?? [];
  const latestCopies = new Map(copies.map((copy) => [copy.follower, copy]));
  const rows = [...latestCopies.values()]
    .map((copy) => ({
      copy,
      amount: sumOf(
        copies.filter(({ follower }) => follower === copy.follower),
        amountOf,
      ),
    }))
    .filter(({ amount }) => amount.gt(0))
    .toSorted((one, other) => other.amount.cmp(one.amount));
  return {
    total: rows.length,
    list: readPage(call.body, { defaultSize: 20 })
      .of(rows)
      .map(({ copy, amount }) => ({
        ...followerProfile(copy),
        profitAmount: amount.toString(),
        followDays: copy.days,
      })),
  };
}

export const pendingProfitShares = (call: SignedInCall) =>
  listByFollower(call, activeLeader(call), ({ pendingShare }) => pendingShare);

export const pendingProfitShareTotal = (call: SignedInCall) => ({
  data: sumOf(activeLeader(call).copies, ({ pendingShare }) => pendingShare).toString(),
});

export function profitSharesOfDay(call: SignedInCall) {
  const leader = leaderByAccount(call.exchange, call.account);
  const day = toUtcDay(dateField(call.body, 'date'));
  const paid = leader ? sharesPaidBetween(leader, day * DAY, (day + 1) * DAY) : [];
  return listByFollower(call, leader, (copy) =>
    sumOf(
      paid.filter(({ reference }) => reference === copy.account.uid),
      ({ amount }) => amount,
    ),
  );
}

/**
 * Returns the profit shares for each day (UTC) of a month, starting with the day on which the
 * trader began to lead.
 */
export function profitSharesOfMonth(call: SignedInCall) {
  const leader = leaderByAccount(call.exchange, call.account);
  const [year, month] = [integerField(call.body, 'year'), integerField(call.body, 'month')];
  if (month < 1 || month > 12) throw badParameter('month');
  const [begin, end] = [Date.UTC(year, month - 1), Date.UTC(year, month)];
  const paid = leader ? sharesPaidBetween(leader, begin, end) : [];
  const first = toUtcDay(Math.max(begin, leader?.since ?? call.exchange.now()));
  const last = Math.min(toUtcDay(end) - 1, toUtcDay(call.exchange.now()));
  const days = Array.from({ length: Math.max(0, last - first + 1) }, (_, index) => first + index);
  const sumOn = (day: number) =>
    sumOf(
      paid.filter(({ time }) => toUtcDay(time) === day),
      ({ amount }) => amount,
    );
  return {
    totalProfit: paid.reduce((sum, { amount }) => sum.plus(amount), ZERO).toNumber(),
    data: Object.fromEntries(
      days.map((day) => [new Date(day * DAY).toISOString().slice(0, 10), sumOn(day).toString()]),
    ),
  };
}

import { deductedFromCard, TOP_UP_STATE } from '@/lib/cards';
import type { Decimal } from '@/lib/decimal';
import { badParameter, textField } from '../../http/readBody';
import type { SignedInCall } from '../../http/route';
import { ZERO } from '../../ledger/sumOf';
import { findRequestedCard } from './cards';
import { chargeOf } from './payments';
import { paymentRecord, topUpLines, topUpRecord } from './records';

/** Maximum number of records in a monthly statement, which shows the largest ones. */
const MAX_RECORDS = 10;

interface StatementLine {
  readonly month: string;
  /** Amount that counts towards the monthly total. */
  readonly amount: Decimal;
  readonly record: object;
}

const monthOf = (time: number) => new Date(time).toISOString().slice(0, 7);

/**
 * Returns the payments that count as spending. Refunds don't reduce the total, and the payout of a
 * cancelled card isn't included.
 */
const paymentLines = (call: SignedInCall): readonly StatementLine[] =>
  findRequestedCard(call)
    .payments.filter(({ type, state, isCredit }) => {
      return !isCredit && type !== 'payout' && state !== 'failed';
    })
    .map((payment) => ({
      month: monthOf(payment.time),
      amount: deductedFromCard(chargeOf(payment)),
      record: paymentRecord(call, payment),
    }));

const creditedTopUpLines = (call: SignedInCall): readonly StatementLine[] =>
  topUpLines(findRequestedCard(call))
    .filter(({ isOpeningFee, state }) => !isOpeningFee && state === TOP_UP_STATE.done)
    .map((line) => ({
      month: monthOf(line.time),
      amount: line.amount,
      record: topUpRecord(call, line),
    }));

/** Values of `type` in requests. */
const PAYMENTS = 1;
const TOP_UPS = 2;

function linesOf(call: SignedInCall) {
  const { type } = call.body;
  if (type !== PAYMENTS && type !== TOP_UPS) throw badParameter('type');
  return type === PAYMENTS ? paymentLines(call) : creditedTopUpLines(call);
}

/**
 * Handles `POST …/user/card/queryMonthCount`: monthly totals, latest first, without months that
 * have no records.
 */
export function monthSums(call: SignedInCall) {
  const sums = new Map<string, Decimal>();
  for (const { month, amount } of linesOf(call)) {
    sums.set(month, amount.plus(sums.get(month) ?? ZERO));
  }
  return [...sums]
    .sort(([one], [other]) => other.localeCompare(one))
    .map(([yearMonth, total]) => ({ yearMonth, totalAmount: total.toNumber() }));
}

/** Handles `POST …/user/card/reconciliationRecord`. */
export function monthlyStatement(call: SignedInCall) {
  const month = textField(call.body, 'queryTime');
  const records = linesOf(call)
    .filter((line) => line.month === month)
    .sort((one, other) => other.amount.comparedTo(one.amount))
    .slice(0, MAX_RECORDS)
    .map(({ record }) => record);
  return call.body.type === PAYMENTS
    ? { consumptionRecordVoList: records, rechargeRecordList: [] }
    : { consumptionRecordVoList: [], rechargeRecordList: records };
}

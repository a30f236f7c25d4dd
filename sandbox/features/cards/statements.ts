import { TOP_UP_STATE, takenFromCard } from '@/lib/cards';
import type { Decimal } from '@/lib/decimal';
import { badParameter, textField } from '../../http/readBody';
import type { SignedInCall } from '../../http/route';
import { ZERO } from '../../ledger/sumOf';
import { cardIn } from './cards';
import { chargeOf } from './payments';
import { paymentAnswer, topUpAnswer, topUpLines } from './records';

/** So many records a statement shows of a month: the largest. */
const SHOWN = 10;

interface StatementLine {
  readonly month: string;
  /** What it adds to the sum of its month. */
  readonly amount: Decimal;
  readonly record: object;
}

const monthOf = (time: number) => new Date(time).toISOString().slice(0, 7);

/** What came back doesn't lessen a sum, and what a cancelled card has paid out wasn't spent. */
const spentLines = (call: SignedInCall): readonly StatementLine[] =>
  cardIn(call)
    .payments.filter(({ type, state, isCredit }) => {
      return !isCredit && type !== 'payout' && state !== 'failed';
    })
    .map((payment) => ({
      month: monthOf(payment.time),
      amount: takenFromCard(chargeOf(payment)),
      record: paymentAnswer(call, payment),
    }));

const arrivedLines = (call: SignedInCall): readonly StatementLine[] =>
  topUpLines(cardIn(call))
    .filter(({ isFee, state }) => !isFee && state === TOP_UP_STATE.done)
    .map((line) => ({
      month: monthOf(line.time),
      amount: line.amount,
      record: topUpAnswer(call, line),
    }));

function linesOf(call: SignedInCall) {
  const { type } = call.body;
  if (type !== 1 && type !== 2) throw badParameter('type');
  return type === 1 ? spentLines(call) : arrivedLines(call);
}

/** `POST …/user/card/queryMonthCount`: the months in which something was moved, the latest first. */
export function monthSums(call: SignedInCall) {
  const sums = new Map<string, Decimal>();
  for (const { month, amount } of linesOf(call)) {
    sums.set(month, amount.plus(sums.get(month) ?? ZERO));
  }
  return [...sums]
    .sort(([one], [other]) => other.localeCompare(one))
    .map(([yearMonth, total]) => ({ yearMonth, totalAmount: total.toNumber() }));
}

/** `POST …/user/card/reconciliationRecord` */
export function largestOfMonth(call: SignedInCall) {
  const month = textField(call.body, 'queryTime');
  const records = linesOf(call)
    .filter((line) => line.month === month)
    .sort((one, other) => other.amount.comparedTo(one.amount))
    .slice(0, SHOWN)
    .map(({ record }) => record);
  return call.body.type === 1
    ? { consumptionRecordVoList: records, rechargeRecordList: [] }
    : { consumptionRecordVoList: [], rechargeRecordList: records };
}

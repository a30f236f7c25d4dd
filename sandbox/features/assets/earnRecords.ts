import { inLanguage } from '../../http/inLanguage';
import { badParameter, integerField, optionalText, textField } from '../../http/readBody';
import type { SignedInCall } from '../../http/route';
import type { LedgerRecord } from '../../ledger/Ledger';

const NAMES = {
  SUBSCRIBE: { en: 'Subscription', zh: '申购' },
  PRINCIPAL_REPAY: { en: 'Principal returned', zh: '本金返还' },
  INTEREST_REPAY: { en: 'Interest', zh: '利息收益' },
};

const typeOf = ({ amount, isPayment }: LedgerRecord): keyof typeof NAMES =>
  isPayment ? (amount.gt(0) ? 'SUBSCRIBE' : 'PRINCIPAL_REPAY') : 'INTEREST_REPAY';

function timeField(body: Record<string, unknown>, name: string, fallback: number): number {
  const time = Date.parse(optionalText(body, name) ?? new Date(fallback).toISOString());
  if (Number.isNaN(time)) throw badParameter(name);
  return time;
}

/** What has moved the earn account, the latest first. */
export function earnRecords(call: SignedInCall) {
  const { exchange, account, body } = call;
  const [current, size] = [integerField(body, 'current', 1), integerField(body, 'size', 10)];
  const [from, to] = [timeField(body, 'startTime', 0), timeField(body, 'endTime', exchange.now())];
  const type = textField(body, 'type');
  const coin = optionalText(body, 'symbol');
  const found = exchange.ledger
    .recordsOf(account)
    .filter(({ wallet, time }) => wallet === 'earn' && time >= from && time <= to)
    .filter((record) => !coin || record.coin === coin)
    .filter((record) => type === 'ALL' || typeOf(record) === type)
    .reverse();
  return {
    total: found.length,
    pages: Math.ceil(found.length / size),
    size,
    current,
    records: found.slice((current - 1) * size, current * size).map((record) => ({
      id: String(record.id),
      positionId: record.reference ?? '',
      createTime: new Date(record.time).toISOString(),
      coin: record.coin,
      icon: '',
      amount: record.amount.abs().toString(),
      income: record.amount.gt(0),
      status: 'SUCCESS',
      transactionType: typeOf(record),
      transactionTypeDesc: inLanguage(call, NAMES[typeOf(record)]),
      productType: 'FLEXIBLE',
      productName: `${record.coin} ${inLanguage(call, { en: 'Flexible', zh: '活期' })}`,
      remark: '',
    })),
  };
}

import { inLanguage } from '../../http/inLanguage';
import { dateField, optionalText, textField } from '../../http/readBody';
import { readPage } from '../../http/readPage';
import type { SignedInCall } from '../../http/route';
import type { LedgerRecord } from '../../ledger/Ledger';

const NAMES = {
  SUBSCRIBE: { en: 'Subscription', zh: '申购' },
  PRINCIPAL_REPAY: { en: 'Principal returned', zh: '本金返还' },
  INTEREST_REPAY: { en: 'Interest', zh: '利息收益' },
};

const typeOf = ({ amount, isPayment }: LedgerRecord): keyof typeof NAMES =>
  isPayment ? (amount.gt(0) ? 'SUBSCRIBE' : 'PRINCIPAL_REPAY') : 'INTEREST_REPAY';

/** What has moved the earn account, the latest first. */
export function earnRecords(call: SignedInCall) {
  const { exchange, account, body } = call;
  const page = readPage(body, { number: 'current', size: 'size' });
  const from = body.startTime ? dateField(body, 'startTime') : 0;
  const to = body.endTime ? dateField(body, 'endTime') : exchange.now();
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
    pages: page.countOf(found),
    size: page.size,
    current: page.number,
    records: page.of(found).map((record) => ({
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

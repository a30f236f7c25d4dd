import { inLanguage, type ServerText } from '../../../http/inLanguage';
import { integerField, optionalText } from '../../../http/readBody';
import { readPage } from '../../../http/readPage';
import type { SignedInCall } from '../../../http/route';
import type { LedgerRecord } from '../../../ledger/Ledger';
import { type FuturesAccount, futuresAccountOf } from '../FuturesAccount';
import { timeField } from './timeField';

export const TRANSACTION_TYPES: Readonly<Record<number, readonly [string, ServerText]>> = {
  1: ['transfer_in', { en: 'Transfer in', zh: '转入' }],
  2: ['transfer_out', { en: 'Transfer out', zh: '转出' }],
  5: ['capital_fee', { en: 'Funding', zh: '资金费用' }],
  6: ['open_fee', { en: 'Opening fee', zh: '开仓手续费' }],
  7: ['close_fee', { en: 'Closing fee', zh: '平仓手续费' }],
  10: ['bonus_grant', { en: 'Bonus credited', zh: '赠金发放' }],
  13: ['close_profit', { en: 'Closing P&L', zh: '平仓盈亏' }],
};

const orderOf = (futuresAccount: FuturesAccount, { reference }: LedgerRecord) =>
  futuresAccount.orders.find(({ id }) => id === reference);

/** Returns the code in `TRANSACTION_TYPES` for a ledger record of the futures account. */
export function transactionCodeOf(record: LedgerRecord): number {
  if (record.kind === 'capitalFee') return 5;
  if (record.kind === 'bonus grant') return 10;
  if (record.kind === 'closeProfit') return 13;
  if (record.kind === 'openingFee') return 6;
  if (record.kind === 'closingFee') return 7;
  return record.amount.gt(0) ? 1 : 2;
}

/** Returns the types by which the records can be filtered. */
export const listTransactionTypes = (call: SignedInCall) => ({
  scenes: Object.entries(TRANSACTION_TYPES).map(([code, [key, name]]) => ({
    code: Number(code),
    key,
    name: inLanguage(call, name),
  })),
});

/** Lists all changes to the futures balance, newest first. */
export function futuresTransactions(call: SignedInCall) {
  const { exchange, account, body } = call;
  const futuresAccount = futuresAccountOf(exchange, account);
  const page = readPage(body, { sizeField: 'limit' });
  const [from, to] = [
    timeField(body, 'beginTime', 0),
    timeField(body, 'endTime', exchange.now() + 1000),
  ];
  const coin = optionalText(body, 'symbol');
  const code = body.sceneCode ? integerField(body, 'sceneCode') : null;
  const found = exchange.ledger
    .recordsOf(account)
    .filter(({ wallet, time }) => wallet === 'futures' && time >= from && time <= to)
    .filter((record) => !coin || record.coin === coin)
    .filter((record) => code === null || transactionCodeOf(record) === code)
    .reverse();
  return {
    count: found.length,
    page: page.number,
    transactions: page.of(found).map((record) => {
      const typeCode = transactionCodeOf(record);
      const [scene, name] = TRANSACTION_TYPES[typeCode] ?? ['', { en: '', zh: '' }];
      const contract = orderOf(futuresAccount, record)?.contract.symbol ?? '';
      return {
        id: record.id,
        amount: record.amount.toString(),
        time: new Date(record.time).toISOString(),
        timeMillis: record.time,
        symbol: record.coin,
        type: inLanguage(call, name),
        typeCode,
        scene,
        contractName: contract,
        contractOtherName: contract,
      };
    }),
  };
}

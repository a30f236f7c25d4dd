/*
 * Answers the two payment lists, deposits and withdrawals, from the fund details that features
 * have registered. `paymentList` takes a direction and returns the handler for that route; the
 * handler filters the details by record type, time and coin, sorts them, and converts only the
 * requested page. The states of the details are translated on the way, because these lists number
 * them differently from `fundRecords`, which passes them through unchanged.
 */
import type { Decimal } from '@/lib/decimal';
import { inLanguage, type ServerText } from '../../http/inLanguage';
import { dateField, integerField, optionalText } from '../../http/readBody';
import { readPage } from '../../http/readPage';
import type { SignedInCall } from '../../http/route';
import { type FundDetails, fundDetailsOf } from './fundDetails';

type RecordType = FundDetails['recordType'];

/**
 * Record types of each list. `type` in the request selects the first (1: on-chain payments) or the
 * second (2: payments between users).
 */
const RECORD_TYPES = {
  deposit: ['DEPOSIT', 'INNER_IN'],
  withdraw: ['WITHDRAW', 'INNER_OUT'],
} as const;

const COMPLETED = 5;
const ABNORMAL = 7;

/**
 * Returns the `status` for these lists, where 5 means completed for deposits as well as
 * withdrawals.
 */
function statusOf({ recordType, state }: FundDetails): number {
  if (recordType === 'WITHDRAW' || state === 0) return state;
  if (state === 1) return COMPLETED;
  // Only deposits and payments between users with a state other than 0 and 1 get here. A deposit
  // with state 2 becomes 7, while a payment with state 6 stays 6 and is shown as canceled.
  return recordType === 'DEPOSIT' ? ABNORMAL : state;
}

const STATUS_NAMES: Readonly<Record<number, ServerText>> = {
  0: { en: 'Pending', zh: '待处理' },
  1: { en: 'Approved', zh: '审核通过' },
  2: { en: 'Rejected', zh: '审核拒绝' },
  3: { en: 'On its way', zh: '支付中' },
  4: { en: 'Failed', zh: '支付失败', as: 'Failed withdrawal' },
  5: { en: 'Completed', zh: '已完成' },
  6: { en: 'Canceled', zh: '已撤销', as: 'Canceled withdrawal' },
};

const CONFIRMING: ServerText = { en: 'Confirming', zh: '确认中' };

/**
 * A name from the details wins over the tables. Status 7 has no row in `STATUS_NAMES`, so an
 * abnormal deposit without its own `stateName` is shown with an empty text.
 */
function statusName(details: FundDetails): ServerText {
  const status = statusOf(details);
  if (details.stateName) return details.stateName;
  if (details.recordType === 'DEPOSIT' && status === 0) return CONFIRMING;
  return STATUS_NAMES[status] ?? { en: '', zh: '' };
}

const seconds = (time: number) => Math.floor(time / 1000);
const unsignedAmount = (amount: Decimal) => amount.abs().toString();

/** `POST …/record/new_deposit_list` and `new_withdraw_list`, newest first. */
export const paymentList = (direction: keyof typeof RECORD_TYPES) => (call: SignedInCall) => {
  const { exchange, account, body } = call;
  const type = integerField(body, 'type', 1);
  // With `withdraw`, type 1 gives index 0 and so `WITHDRAW`. An index outside the pair, as for
  // type 3, gives undefined, which matches no record, so the list would be empty.
  const recordType: RecordType | undefined = RECORD_TYPES[direction][type - 1];
  const coin = optionalText(body, 'coinSymbol');
  // Both limits are inclusive and `endDate` is used as it is, whereas `fundRecords` adds a day to
  // its end and excludes it.
  const [from, to] = [dateField(body, 'startDate'), dateField(body, 'endDate')];
  const page = readPage(body, { defaultSize: 20 });
  const payments = fundDetailsOf(exchange, account)
    .filter((details) => details.recordType === recordType)
    .filter(({ time }) => time >= from && time <= to)
    .filter((details) => !coin || details.coin === coin)
    .toSorted((one, other) => other.time - one.time);
  return {
    count: payments.length,
    pageSize: page.size,
    financeList: page.of(payments).map((details) => {
      const { fields, time } = details;
      const counterparty = { uid: fields.counterpartyUid, name: fields.nickname };
      return {
        id: details.id,
        symbol: details.coin,
        amount: unsignedAmount(details.amount),
        fee: details.fee.toNumber(),
        type: String(type),
        status: statusOf(details),
        status_text: inLanguage(call, statusName(details)),
        createdAt: new Date(time).toISOString().slice(0, 19).replace('T', ' '),
        createdAtTime: seconds(time),
        walletTime:
          Number(fields.walletTimestamp) > 0 ? seconds(Number(fields.walletTimestamp)) : '',
        addressTo: fields.addressTo,
        memo: fields.memo ?? '',
        txid: fields.txid,
        confirmDesc: fields.confirmDesc,
        displayChainName: fields.displayChainName,
        remark: fields.remark,
        ...(direction === 'deposit'
          ? { fromUid: counterparty.uid, fromNickname: counterparty.name }
          : { toUid: counterparty.uid, toUidName: counterparty.name }),
      };
    }),
  };
};

import { CARD_API } from '@/data/cards';
import { recordPages } from '@/data/paging';
import { readMoment } from '@/lib/dates';
import {
  decimalOrNull,
  decimalOrZero,
  integerOrNull,
  oneOf,
  orElse,
  record,
  textOrEmpty,
} from '@/lib/read';
import { askFor, type CardRecordFilter, cardRecords } from './filter';

const lowerCase = (value: unknown) => (typeof value === 'string' ? value.toLowerCase() : value);

const states = oneOf('authorized', 'failed', 'succeed');
export type PaymentState = ReturnType<typeof states>;
const readState = orElse(states, null);

export const readCardPayment = record({
  /** By which the exchange knows it. */
  tradeNo: textOrEmpty,
  merchantName: textOrEmpty,
  /** In the merchant's currency. */
  amount: decimalOrNull,
  currency: textOrEmpty,
  authorizedAmount: decimalOrNull,
  authorizedCurrency: textOrEmpty,
  fee: decimalOrZero,
  feeCurrency: textOrEmpty,
  /** For a payment in another country. */
  crossBoardFee: decimalOrZero,
  crossBoardFeeCurrency: textOrEmpty,
  /** What it has come to on the card. */
  settleAmount: decimalOrNull,
  settleCurrency: textOrEmpty,
  type: textOrEmpty,
  /** Null for one that the app doesn't know. */
  status: (value: unknown) => readState(lowerCase(value)),
  /** In the exchange's own words. */
  statusStr: textOrEmpty,
  description: textOrEmpty,
  createTime: orElse(readMoment, null),
  /** 1 has left the card, 2 has come to it. */
  amountSign: integerOrNull,
});

/** What was paid with a card, was taken from it, or came back to it. */
export type CardPayment = ReturnType<typeof readCardPayment>;

/** The payments of a card, the latest first. Several can have the same number. */
export const cardPayments = (cardNo: string, filter: CardRecordFilter) =>
  recordPages({
    queryKey: [...cardRecords.queryKey, 'payments', cardNo, filter],
    path: `${CARD_API}/user/cardAuthTransaction`,
    ask: (place) => ({
      body: { ...askFor(cardNo, filter, place), tradeNo: '', type: filter.types.join(',') },
    }),
    list: 'records',
    count: 'total',
    read: readCardPayment,
  });

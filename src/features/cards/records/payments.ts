import { CARD_API } from '@/data/cards';
import { pagedRecordsQuery } from '@/data/paging';
import { readDateTime } from '@/lib/dates';
import {
  decimalOrNull,
  decimalZeroIfMissing,
  integerOrNull,
  oneOf,
  orElse,
  record,
  textOrEmpty,
} from '@/lib/read';
import { type CardRecordFilter, cardRecordsBody, cardRecordsKey } from './filter';

const lowerCase = (value: unknown) => (typeof value === 'string' ? value.toLowerCase() : value);

const readKnownState = oneOf('authorized', 'failed', 'succeed');
export type PaymentState = ReturnType<typeof readKnownState>;
const readState = orElse(readKnownState, null);

export const readCardPayment = record({
  /** Number of the payment at the exchange. */
  tradeNo: textOrEmpty,
  merchantName: textOrEmpty,
  /** In the merchant's currency. */
  amount: decimalOrNull,
  currency: textOrEmpty,
  authorizedAmount: decimalOrNull,
  authorizedCurrency: textOrEmpty,
  fee: decimalZeroIfMissing,
  feeCurrency: textOrEmpty,
  /** Fee for payments in other countries. */
  crossBoardFee: decimalZeroIfMissing,
  crossBoardFeeCurrency: textOrEmpty,
  /** Amount that was finally charged to the card. */
  settleAmount: decimalOrNull,
  settleCurrency: textOrEmpty,
  type: textOrEmpty,
  /** Null if the app doesn't know the status. */
  status: (value: unknown) => readState(lowerCase(value)),
  /** Status in the user's language. */
  statusStr: textOrEmpty,
  description: textOrEmpty,
  createTime: orElse(readDateTime, null),
  /** 1 if the money has left the card, 2 if it has come in. */
  amountSign: integerOrNull,
});

/** Payment, refund or fee on a card. */
export type CardPayment = ReturnType<typeof readCardPayment>;

/** Payments of a card, latest first. Several can have the same `tradeNo`. */
export const cardPaymentsQuery = (cardNo: string, filter: CardRecordFilter) =>
  pagedRecordsQuery({
    queryKey: [...cardRecordsKey.queryKey, 'payments', cardNo, filter],
    path: `${CARD_API}/user/cardAuthTransaction`,
    request: (paging) => ({
      body: {
        ...cardRecordsBody(cardNo, filter, paging),
        tradeNo: '',
        type: filter.types.join(','),
      },
    }),
    listField: 'records',
    countField: 'total',
    read: readCardPayment,
  });

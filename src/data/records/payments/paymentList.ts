/*
 * Loads deposits or withdrawals, either page by page or just the latest ones. Both ways build the
 * same `RecordSource` from a request, whose way selects the path and whose channel selects the
 * code sent as `type`. The query keys begin with the key of `paymentLists`, so invalidating that
 * one reaches the lists of all requests.
 */
import { fetchRecords, type RecordSource, recordPages } from '@/data/paging';
import { type DateRange, lastMonths } from '@/lib/dates';
import { ReadError } from '@/lib/read';
import { serverDate } from '@/net/http';
import { type Payment, readPayment } from './Payment';

/** Into the exchange, or out of it. */
export type PaymentWay = 'deposit' | 'withdraw';
export type PaymentChannel = 'chain' | 'internal';

const CHANNEL_CODES: Readonly<Record<PaymentChannel, number>> = { chain: 1, internal: 2 };

export interface PaymentFilter extends DateRange {
  /** Empty for all coins. */
  readonly coin: string;
}

export const usualPaymentFilter = (): PaymentFilter => ({
  coin: '',
  ...lastMonths(6, serverDate()),
});

export interface PaymentRequest extends PaymentFilter {
  /**
   * Becomes part of the path: 'deposit' gives `/spot/api/record/new_deposit_list`. Renaming a
   * value would change the request.
   */
  readonly way: PaymentWay;
  readonly channel: PaymentChannel;
}

/** What names neither a coin nor an amount is no payment. */
function readListed(sent: unknown): Payment {
  const payment = readPayment(sent);
  // One of the two is enough: a record with a coin but an unreadable amount is kept, with null as
  // its amount.
  if (payment.symbol === '' && payment.amount === null) throw new ReadError('a payment', sent);
  return payment;
}

const paymentSource = (request: PaymentRequest): RecordSource<Payment> => ({
  path: `/spot/api/record/new_${request.way}_list`,
  ask: ({ page, size }) => ({
    body: {
      page,
      pageSize: size,
      type: CHANNEL_CODES[request.channel],
      coinSymbol: request.coin,
      startDate: request.start.toISOString(),
      endDate: request.end.toISOString(),
    },
  }),
  list: 'financeList',
  count: 'count',
  // The requested channel overrides the type in the record, so each payment from the `internal`
  // list has the type "2", even if the record had none.
  read: (sent) => ({ ...readListed(sent), type: String(CHANNEL_CODES[request.channel]) }),
});

/** The latest ones. */
export const fetchPayments = async (request: PaymentRequest, signal?: AbortSignal) =>
  (await fetchRecords(paymentSource(request), { signal })).items;

/** For `invalidateQueries`, after something has moved. */
export const paymentLists = { queryKey: ['payments'] };

/** For `usePagedList`. */
export const paymentList = (request: PaymentRequest) =>
  recordPages({
    queryKey: [...paymentLists.queryKey, request],
    idOf: ({ id }) => id,
    ...paymentSource(request),
  });

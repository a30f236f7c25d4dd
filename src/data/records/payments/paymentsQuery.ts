/*
 * Turns a payment request into either one load of the latest payments or a paged query. Both share
 * one `RecordSource`, which defines the path, the body and the reading of each record. The whole
 * request is part of the query key, so another coin, range, direction or channel is cached
 * separately, while the common first part of the key lets all of them be invalidated together.
 */
import type { PaymentDirection } from '@/data/networks';
import { fetchRecords, pagedRecordsQuery, type RecordSource } from '@/data/paging';
import { type DateRange, lastMonths } from '@/lib/dates';
import { ReadError } from '@/lib/read';
import { serverDate } from '@/net/http';
import { type Payment, readPayment } from './Payment';

export type PaymentChannel = 'chain' | 'internal';

/**
 * The numbers sent as `type`, and written as text into each payment that is read.
 */
const CHANNEL_CODES: Readonly<Record<PaymentChannel, number>> = { chain: 1, internal: 2 };

export interface PaymentFilter extends DateRange {
  /** Empty for all coins. */
  readonly coin: string;
}

export const defaultPaymentFilter = (): PaymentFilter => ({
  coin: '',
  ...lastMonths(6, serverDate()),
});

export interface PaymentListRequest extends PaymentFilter {
  readonly direction: PaymentDirection;
  readonly channel: PaymentChannel;
}

/** A record without coin and amount isn't a payment. */
function readListedPayment(value: unknown): Payment {
  const payment = readPayment(value);
  // Throws only if both are missing, since a payment may lack a readable amount and still name its
  // coin.
  if (payment.symbol === '' && payment.amount === null)
    throw new ReadError('a payment with a coin or an amount', value);
  return payment;
}

const paymentSource = (request: PaymentListRequest): RecordSource<Payment> => ({
  path: `/spot/api/record/new_${request.direction}_list`,
  // Sends the exact start and end, not whole UTC days as for the fund records, and the records
  // aren't filtered by time again afterwards.
  request: ({ page, size }) => ({
    body: {
      page,
      pageSize: size,
      type: CHANNEL_CODES[request.channel],
      coinSymbol: request.coin,
      startDate: request.start.toISOString(),
      endDate: request.end.toISOString(),
    },
  }),
  listField: 'financeList',
  countField: 'count',
  read: (value) => ({ ...readListedPayment(value), type: String(CHANNEL_CODES[request.channel]) }),
});

/** Loads the latest payments. */
export const fetchPayments = async (request: PaymentListRequest, signal?: AbortSignal) =>
  (await fetchRecords(paymentSource(request), { signal })).items;

/** For `invalidateQueries`, after a payment was sent or cancelled. */
export const paymentQueryFilters = { queryKey: ['payments'] };

/** For `usePagedList`. */
export const paymentsQuery = (request: PaymentListRequest) =>
  pagedRecordsQuery({
    queryKey: [...paymentQueryFilters.queryKey, request],
    // Empty for some deposits. Even two equal deposits without an ID must both stay in the list.
    idOf: ({ id }) => id,
    ...paymentSource(request),
  });

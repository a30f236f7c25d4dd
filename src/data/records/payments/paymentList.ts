import { pagedQuery, readPage } from '@/data/paging';
import { type DateRange, lastMonths } from '@/lib/dates';
import { dataOrThrow, post, serverDate } from '@/net/http';
import { paymentId, readPayment, readPaymentPage } from './Payment';

/** Into the exchange, or out of it. */
export type PaymentWay = 'deposit' | 'withdraw';
export type PaymentChannel = 'chain' | 'internal';

const CHANNEL_CODES: Readonly<Record<PaymentChannel, number>> = { chain: 1, internal: 2 };
const SIZE = 20;

export interface PaymentFilter extends DateRange {
  /** Empty for all coins. */
  readonly coin: string;
}

export const usualPaymentFilter = (): PaymentFilter => ({
  coin: '',
  ...lastMonths(6, serverDate()),
});

export interface PaymentRequest extends PaymentFilter {
  readonly way: PaymentWay;
  readonly channel: PaymentChannel;
}

/** The latest first. */
export async function fetchPayments(
  { way, channel, coin, start, end }: PaymentRequest,
  page = 1,
  signal?: AbortSignal,
) {
  const body = {
    page,
    pageSize: SIZE,
    type: CHANNEL_CODES[channel],
    coinSymbol: coin,
    startDate: start.toISOString(),
    endDate: end.toISOString(),
  };
  const request = { body, read: readPaymentPage, ...(signal && { signal }) };
  const { financeList, count } = dataOrThrow(
    await post(`/spot/api/record/new_${way}_list`, request),
  );
  const type = String(CHANNEL_CODES[channel]);
  const read = (sent: unknown) => ({ ...readPayment(sent), type });
  return readPage(financeList, read, { page, size: SIZE, total: count });
}

/** For `invalidateQueries`, after something has moved. */
export const paymentLists = { queryKey: ['payments'] };

/** For `usePagedList`. */
export const paymentList = (request: PaymentRequest) =>
  pagedQuery({
    queryKey: [...paymentLists.queryKey, request],
    firstPage: 1,
    idOf: paymentId,
    staleTime: 0,
    load: (page, signal) => fetchPayments(request, page, signal),
  });

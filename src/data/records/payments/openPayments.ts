import { push } from '@/navigation';
import type { PaymentChannel, PaymentWay } from './paymentList';

/** In the order of the tabs on their page, whose address counts them. */
export const PAYMENT_CHANNELS: readonly PaymentChannel[] = ['chain', 'internal'];

/** Where a tab of that page is found: `openPayments('withdraw', 'chain')`. */
export const paymentsPage = (type: PaymentWay, channel: PaymentChannel) => ({
  type,
  initialIndex: PAYMENT_CHANNELS.indexOf(channel),
});

/** Shows all deposits, or all withdrawals, on chain or between users. */
export const openPayments = (way: PaymentWay, channel: PaymentChannel) =>
  push('/dwRecordsScreen', paymentsPage(way, channel));

import type { PaymentDirection } from '@/data/networks';
import { push } from '@/navigation';
import type { PaymentChannel } from './paymentsQuery';

/** In the order of the tabs on the payments page. The page's URL contains the index of the tab. */
export const PAYMENT_CHANNELS: readonly PaymentChannel[] = ['chain', 'internal'];

/** Returns the parameters that open the payments page on the tab of this channel. */
export const paymentsPageArguments = (type: PaymentDirection, channel: PaymentChannel) => ({
  type,
  initialIndex: PAYMENT_CHANNELS.indexOf(channel),
});

/** Opens the list of all deposits or all withdrawals, on chain or between users. */
export const openPaymentsPage = (direction: PaymentDirection, channel: PaymentChannel) =>
  push('/dwRecordsScreen', paymentsPageArguments(direction, channel));

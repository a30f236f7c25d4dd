import { checkFuturesAccountOpen, push } from '@/navigation';

/**
 * Opens a transfer from the spot to the futures account. If one of them isn't open yet, the
 * transfer page says so.
 */
export const openFuturesTransferPage = (coin: string) =>
  void push('/dwTransferScreen', { fromAccount: 'spot', toAccount: 'futures', coin });

/**
 * Same as `openFuturesTransferPage`, but offers to open a futures account first if the user has
 * none.
 */
export function openTransferOrOfferAccount(coin: string) {
  if (checkFuturesAccountOpen()) openFuturesTransferPage(coin);
}

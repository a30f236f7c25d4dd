import { checkFuturesAccountOpen, push } from '@/navigation';

/** From the spot account to the one that futures are paid from. That page says itself what isn't open yet. */
export const transferToFutures = (coin: string) =>
  void push('/dwTransferScreen', { fromAccount: 'spot', toAccount: 'futures', coin });

/** The same for whoever trades already: without a futures account that is opened first. */
export function openTransfer(coin: string) {
  if (checkFuturesAccountOpen()) transferToFutures(coin);
}

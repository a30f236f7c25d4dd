import { checkFuturesAccountOpen, push } from '@/navigation';

/** From the spot account to the one that futures are paid from. */
export function openTransfer(coin: string) {
  if (!checkFuturesAccountOpen()) return;
  void push('/dwTransferScreen', { fromAccount: 'spot', toAccount: 'futures', coin });
}

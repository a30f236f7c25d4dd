import { push } from '@/navigation';

/** From the futures account to the one that spot orders are paid from. */
export const openTransfer = (coin: string) =>
  push('/dwTransferScreen', { fromAccount: 'futures', toAccount: 'spot', coin });

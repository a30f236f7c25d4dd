import { push } from '@/navigation';

/** From the futures account to the one that spot orders are paid from. */
export const openTransfer = (coin: string) =>
  push('/dwTransferScreen', { fromAccount: 'future', toAccount: 'spot', coin });

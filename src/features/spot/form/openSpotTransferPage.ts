import { push } from '@/navigation';

/** Opens a transfer from the futures account to the spot account, which pays for spot orders. */
export const openSpotTransferPage = (coin: string) =>
  push('/dwTransferScreen', { fromAccount: 'futures', toAccount: 'spot', coin });

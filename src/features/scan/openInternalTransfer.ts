import { push } from '@/navigation';
import type { TransferQrPayload } from './queries';

declare module '@/navigation/routes/PageRecords' {
  interface PageRecords {
    scannedPayee: TransferQrPayload;
  }
}

/** Opens the transfer form with the payee of a receiving code filled in. */
export const openInternalTransfer = (payee: TransferQrPayload) =>
  push('/dwWithdrawScreen', {
    type: 'internalTransfer',
    coin: payee.coinSymbol,
    scanResultModel: payee,
  });

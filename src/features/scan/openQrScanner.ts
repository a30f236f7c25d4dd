import { push } from '@/navigation';
import type { TransferQrPayload } from './queries';

/** Lets the user scan a code; null when they leave without one. What it says is for you to check. */
export const openQrScanner = async (): Promise<string | null> =>
  (await push('/dwScanAddressQRCode')) ?? null;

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

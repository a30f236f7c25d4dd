import { push } from '@/navigation';
import type { TransferQrPayload } from './queries';

/**
 * Lets the user scan a QR code. Returns its text without checking it, or null if the user leaves.
 */
export const openQrScanner = async (): Promise<string | null> =>
  (await push('/dwScanAddressQRCode')) ?? null;

declare module '@/navigation/routes/PassedObjects' {
  interface PassedObjects {
    scannedPayee: TransferQrPayload;
  }
}

/** Opens the form for paying another user, with the scanned payee filled in. */
export const openInternalTransfer = (payee: TransferQrPayload) =>
  push('/dwWithdrawScreen', {
    type: 'internalTransfer',
    coin: payee.coinSymbol,
    scanResultModel: payee,
  });

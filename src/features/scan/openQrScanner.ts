import { push } from '@/navigation';

/** Lets the user scan a code; null when they leave without one. What it says is for you to check. */
export async function openQrScanner(): Promise<string | null> {
  const text = await push('/dwScanAddressQRCode');
  return typeof text === 'string' ? text : null;
}

import { mainSiteBase } from '@/navigation';
import { currentConfig } from '@/platform/config';

/** Whoever opens it can claim. */
export const shareLink = (passphrase: string): string =>
  `${mainSiteBase(currentConfig().environment)}assets/red-packet?code=${encodeURIComponent(passphrase)}`;

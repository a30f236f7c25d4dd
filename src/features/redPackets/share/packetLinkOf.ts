import { mainSiteBase } from '@/navigation';
import { currentConfig } from '@/platform/config';

/** Anybody who opens this link can claim a share. */
export const packetLinkOf = (passphrase: string): string =>
  `${mainSiteBase(currentConfig().environment)}assets/red-packet?code=${encodeURIComponent(passphrase)}`;

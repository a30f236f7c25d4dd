import { l10nTranslate } from '@/texts';

interface Saved {
  /** Null for a new one. */
  readonly id: string | null;
  readonly isTrusted: boolean;
}

/** "Trusted", as the list says it; of one that was there before also that this is off. */
export function trustText({ id, isTrusted }: Saved): string | null {
  if (isTrusted) return l10nTranslate('assets_addressVerifyFree');
  return id === null ? null : l10nTranslate('assets_addressVerifyFreeOff');
}

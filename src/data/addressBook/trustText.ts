import { l10nTranslate } from '@/texts';

interface SavedEntry {
  /** Null for a new entry. */
  readonly id: string | null;
  readonly isTrusted: boolean;
}

/**
 * Returns "Trusted", as the address book calls it. For an existing entry without trust, returns
 * that it is off, and for a new one null.
 */
export function trustText({ id, isTrusted }: SavedEntry): string | null {
  if (isTrusted) return l10nTranslate('assets_addressVerifyFree');
  return id === null ? null : l10nTranslate('assets_addressVerifyFreeOff');
}

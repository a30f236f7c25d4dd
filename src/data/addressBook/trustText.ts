import { l10nTranslate } from '@/texts';

interface SavedEntry {
  /** Null for a new entry. */
  readonly id: string | null;
  readonly isTrusted: boolean;
}

/**
 * Returns the label of an entry: "Trusted" or "Trusted: off". Null for a new entry that isn't
 * trusted.
 */
export function trustText({ id, isTrusted }: SavedEntry): string | null {
  if (isTrusted) return l10nTranslate('assets_addressVerifyFree');
  return id === null ? null : l10nTranslate('assets_addressVerifyFreeOff');
}

import { keyedDebounce } from '@/lib/keyedDebounce';
import { dictionary, text } from '@/lib/read';
import { secureEntries } from '@/platform/secureStorage/secureEntries';
import { currentSession, onSessionEnd, savedAccounts, secureEntryKey } from '@/session';
import type { HolderFields } from '../CardTypeDetail';

const SAVE_DELAY_MS = 300;

/**
 * Stored form data, by the number of the card type in the shop. Texts are restored exactly as
 * typed, even a "0".
 */
const draftsOf = (uid: string) =>
  secureEntries(secureEntryKey(uid, 'cardHolder:'), dictionary(text));

onSessionEnd(({ uid }) => {
  // If the user has signed out in another tab, that tab doesn't know what this one has stored.
  // Delete it here.
  if (savedAccounts().some((account) => account.uid === uid)) return;
  const drafts = draftsOf(uid);
  for (const type of drafts.names()) drafts.remove(type);
});

/** Returns what the user has typed before. Phones may close the app while the camera is open. */
export function holderDraft(type: string): Partial<HolderFields> | null {
  const { uid } = currentSession();
  return uid ? draftsOf(uid).get(type) : null;
}

/** Stores the typed data as soon as the user pauses. */
export function saveHolderDraft(type: string, fields: HolderFields) {
  const { uid } = currentSession();
  keyedDebounce(`cardHolder:${type}`, SAVE_DELAY_MS, () => {
    if (uid && uid === currentSession().uid) void draftsOf(uid).set(type, fields);
  });
}

/** Deletes the stored data. Called once the exchange has it. */
export function deleteHolderDraft(type: string) {
  const { uid } = currentSession();
  keyedDebounce(`cardHolder:${type}`, 0, () => uid && draftsOf(uid).remove(type));
}

import { keyedDebounce } from '@/lib/keyedDebounce';
import { dictionary, text } from '@/lib/read';
import { secureEntries } from '@/platform/secureStorage/secureEntries';
import { currentSession, onSessionEnd, savedAccounts, secureEntryKey } from '@/session';
import type { HolderFields } from '../CardTypeDetail';

const SAVE_DELAY_MS = 300;

/**
 * Stored form data, by the ID of the card type in the shop. Texts are restored exactly as typed,
 * even a "0".
 */
const draftsOf = (uid: string) =>
  secureEntries(secureEntryKey(uid, 'cardHolder:'), dictionary(text));

onSessionEnd(({ uid }) => {
  // The user may only have switched to another account. Keep the drafts then.
  if (savedAccounts().some((account) => account.uid === uid)) return;
  // After a sign-out in another tab, delete the drafts of this tab, which that tab hasn't loaded.
  const drafts = draftsOf(uid);
  for (const typeId of drafts.names()) drafts.remove(typeId);
});

/**
 * Returns the data that the user typed before the app was closed. Phones may close it while the
 * camera is open.
 */
export function holderDraft(typeId: string): Partial<HolderFields> | null {
  const { uid } = currentSession();
  return uid ? draftsOf(uid).get(typeId) : null;
}

/** Stores the typed data as soon as the user pauses. */
export function saveHolderDraft(typeId: string, fields: HolderFields) {
  const { uid } = currentSession();
  keyedDebounce(`cardHolder:${typeId}`, SAVE_DELAY_MS, () => {
    if (uid && uid === currentSession().uid) void draftsOf(uid).set(typeId, fields);
  });
}

/** Deletes the stored data. Called once the exchange has stored the holder. */
export function deleteHolderDraft(typeId: string) {
  const { uid } = currentSession();
  keyedDebounce(`cardHolder:${typeId}`, 0, () => uid && draftsOf(uid).remove(typeId));
}

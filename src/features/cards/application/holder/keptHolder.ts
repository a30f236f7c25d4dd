import { keyedDebounce } from '@/lib/keyedDebounce';
import { dictionary, text } from '@/lib/read';
import { secureEntries } from '@/platform/secureStorage/secureEntries';
import { currentSession, onSignedIn, savedAccounts, sealedKey } from '@/session';
import type { HolderFields } from '../CardTypeDetail';

const PAUSE_MS = 300;

/** By the numbers that the shop has for the card types; each text as it was written, also a "0". */
const holdersOf = (uid: string) => secureEntries(sealedKey(uid, 'cardHolder:'), dictionary(text));

onSignedIn(({ uid }) => () => {
  // Another tab, in which the user signs out, doesn't know what this one has kept.
  if (savedAccounts().some((account) => account.uid === uid)) return;
  const kept = holdersOf(uid);
  for (const type of kept.names()) kept.remove(type);
});

/** What the user has written before: the phone may end the app behind its camera. */
export function keptHolder(type: string): Partial<HolderFields> | null {
  const { uid } = currentSession();
  return uid ? holdersOf(uid).get(type) : null;
}

/** As soon as the user pauses. */
export function keepHolder(type: string, written: HolderFields) {
  const { uid } = currentSession();
  keyedDebounce(`cardHolder:${type}`, PAUSE_MS, () => {
    if (uid && uid === currentSession().uid) void holdersOf(uid).set(type, written);
  });
}

/** The exchange has it. */
export function forgetHolder(type: string) {
  const { uid } = currentSession();
  keyedDebounce(`cardHolder:${type}`, 0, () => uid && holdersOf(uid).remove(type));
}

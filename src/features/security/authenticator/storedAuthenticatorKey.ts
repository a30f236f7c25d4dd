import { MINUTE } from '@/lib/dates';
import { flag, integer, optional, record, text } from '@/lib/read';
import { log } from '@/platform/log';
import { secureStore } from '@/platform/secureStorage';
import { type Session, savedAccounts, secureEntryKey } from '@/session';

export const readAuthenticatorKey = record({
  /** The secret itself, for users who can't scan the QR code. */
  googleKey: text,
  googleImg: optional(text, ''),
  googleUser: optional(text, ''),
});

export type AuthenticatorKey = ReturnType<typeof readAuthenticatorKey>;

interface KeyPurpose {
  /** Whether the key replaces an authenticator. False for the first one of an account. */
  readonly isChange: boolean;
}

const MAX_AGE_MS = 10 * MINUTE;
const storageKeyOf = (uid: string) => secureEntryKey(uid, 'authenticatorKey');
const parseEntry = record({ at: integer, isChange: flag, key: readAuthenticatorKey });

function readStoredEntry(uid: string): ReturnType<typeof parseEntry> | null {
  const entry = secureStore().get(storageKeyOf(uid));
  if (!entry) return null;
  try {
    return parseEntry(JSON.parse(entry));
  } catch {
    // The error isn't logged, as its message would contain the secret.
    log.error('Reading the stored authenticator key failed');
    return null;
  }
}

/**
 * Returns the time until a stored key expires. Zero or less if it has expired, or if the phone's
 * clock was changed by more than `MAX_AGE_MS`.
 */
const remainingMs = (at: number) => MAX_AGE_MS - Math.abs(Date.now() - at);

/**
 * Returns the key that the page displayed before a reload, or null. Phones may reload the page
 * while the user is in the authenticator app. That app then has this key, and its codes wouldn't
 * match a new one.
 */
export function storedAuthenticatorKey(
  { uid }: Session,
  { isChange }: KeyPurpose,
): AuthenticatorKey | null {
  const storedEntry = uid ? readStoredEntry(uid) : null;
  return storedEntry && remainingMs(storedEntry.at) > 0 && storedEntry.isChange === isChange
    ? storedEntry.key
    : null;
}

function deleteWhenExpired(uid: string) {
  const entry = secureStore().get(storageKeyOf(uid));
  if (entry === null) return;
  const deleteEntry = () => {
    if (secureStore().get(storageKeyOf(uid)) === entry)
      void secureStore().remove(storageKeyOf(uid));
  };
  setTimeout(deleteEntry, remainingMs(readStoredEntry(uid)?.at ?? 0));
}

export function storeAuthenticatorKey(
  { uid }: Session,
  key: AuthenticatorKey,
  { isChange }: KeyPurpose,
) {
  if (!uid) return;
  void secureStore().set(storageKeyOf(uid), JSON.stringify({ at: Date.now(), isChange, key }));
  deleteWhenExpired(uid);
}

/** Deletes the stored key. Called when its page is closed, or when it mustn't be used again. */
export function deleteAuthenticatorKey({ uid }: Pick<Session, 'uid'>) {
  if (uid) void secureStore().remove(storageKeyOf(uid));
}

/**
 * Deletes stored keys as soon as they expire. Called at start-up: if the phone has closed the app,
 * the page that would have deleted the key is gone.
 */
export function deleteExpiredAuthenticatorKeys() {
  for (const { uid } of savedAccounts()) deleteWhenExpired(uid);
}

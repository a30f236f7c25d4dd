import { createStore } from 'zustand/vanilla';
import { list, optional, type Reader, record, scalarText } from '@/lib/read';
import { deleteUserPictures } from '@/platform/images/pictureCache';
import { log } from '@/platform/log';
import { type SecureStore, secureStore } from '@/platform/secureStorage';
import { deleteUserResponses, keyOfUser } from '@/platform/storage';
import { isSignOutPending } from './isSignOutPending';
import { notifyOtherTabs } from './otherTabs';
import { secureEntryKey } from './secureEntryKey';
import type { Credential } from './session';

/**
 * Parses stored JSON that contains tokens. The browser's own error message would quote them, and
 * could end up in the log.
 */
export function parseSecretJson<T>(json: string, read: Reader<T>): T {
  let value: unknown;
  try {
    value = JSON.parse(json);
  } catch {
    throw new SyntaxError('The stored text is not valid JSON');
  }
  return read(value);
}

/** Returns the key under which the user's typed identity details are stored, encrypted. */
export const identityDataKey = (uid: string) => keyOfUser('kycInfoPara', uid);

export const passwordVerifierKey = (uid: string | null) => keyOfUser('auth_pwd_key', uid);

const POOL_KEY = 'auth_account_pool';
const ACTIVE_KEY = 'auth_active_user_id';

interface StoredAccount {
  readonly uid: string;
  /**
   * Empty after the exchange has rejected it. The account stays in the list, and the user has to
   * sign in again.
   */
  readonly token: string;
  readonly name: string | null;
  readonly avatarUrl: string | null;
  readonly balanceUsdt: string | null;
  readonly userInfoJson: string;
  readonly loginAccount: string | null;
  readonly loginAccountType: string | null;
  readonly loginCountryCode: string | null;
}

/**
 * Account that is saved on this device, signed in or not. `token` and `userInfoJson` are secret.
 */
export interface SavedAccount extends StoredAccount, Credential {}

interface SavedAccounts {
  readonly accounts: readonly SavedAccount[];
  /** Account whose session is restored at the next start. */
  readonly activeUid: string | null;
}

export const savedAccountsStore = createStore<SavedAccounts>(() => ({
  accounts: [],
  activeUid: null,
}));

let lastGeneration = 0;

export const nextCredentialGeneration = () => ++lastGeneration;

export const savedAccounts = () => savedAccountsStore.getState().accounts;

export const findSavedAccount = (uid: string | null) =>
  savedAccounts().find((account) => account.uid === uid);

/** Returns whether the account is still saved with exactly this credential. */
export const isCredentialSaved = (credential: Credential) =>
  savedAccounts().some((account) => isSameCredential(account, credential));

export const activeAccount = () => findSavedAccount(savedAccountsStore.getState().activeUid);

export const isSameCredential = (a: Credential, b: Credential) =>
  a.uid === b.uid && a.token === b.token && a.credentialGeneration === b.credentialGeneration;

const readStoredAccounts = list(
  record<StoredAccount>({
    uid: optional(scalarText, ''),
    token: optional(scalarText, ''),
    name: optional(scalarText),
    avatarUrl: optional(scalarText),
    balanceUsdt: optional(scalarText),
    userInfoJson: optional(scalarText, ''),
    loginAccount: optional(scalarText),
    loginAccountType: optional(scalarText),
    loginCountryCode: optional(scalarText),
  }),
);

function storedAccounts(): StoredAccount[] {
  const json = secureStore().get(POOL_KEY);
  if (!json) return [];
  try {
    return parseSecretJson(json, readStoredAccounts).filter(({ uid }) => uid !== '');
  } catch (error) {
    log.error(`AccountPoolStore loadPool failed: ${(error as Error).message}`);
    return [];
  }
}

/** Keeps the generation of a token that is already known, so that late responses still match it. */
function withGeneration(stored: StoredAccount): SavedAccount {
  const saved = findSavedAccount(stored.uid);
  const credentialGeneration =
    saved?.token === stored.token ? saved.credentialGeneration : nextCredentialGeneration();
  return { ...stored, credentialGeneration };
}

/** Returns whether the app would start signed in with this store. */
export const hasActiveAccount = (store: SecureStore) => Boolean(store.get(ACTIVE_KEY));

export function loadSavedAccounts() {
  savedAccountsStore.setState({
    accounts: storedAccounts().map(withGeneration),
    activeUid: secureStore().get(ACTIVE_KEY) || null,
  });
}

/** Called when the device couldn't store a change. */
export async function reloadSavedAccounts() {
  await secureStore()
    .reload()
    .catch(() => {});
  loadSavedAccounts();
}

const toStored = ({ credentialGeneration: _, ...stored }: SavedAccount): StoredAccount => stored;

/** Returns the keys of all other data that is stored for an account, and deleted with it. */
const storedKeysOf = (uid: string) => [
  identityDataKey(uid),
  passwordVerifierKey(uid),
  ...secureStore()
    .keys()
    .filter((key) => key.startsWith(secureEntryKey(uid, ''))),
];

/** Applies the change immediately and stores it. Returns whether the device has stored it. */
async function save(change: Partial<SavedAccounts>): Promise<boolean> {
  const before = savedAccounts();
  savedAccountsStore.setState(change);
  const { accounts, activeUid } = savedAccountsStore.getState();
  const removed = before.filter(({ uid }) => !findSavedAccount(uid));
  if (removed.length > 0) void deleteUserPictures();
  for (const { uid } of removed) deleteUserResponses(uid);
  const pool = accounts.length > 0 ? JSON.stringify(accounts.map(toStored)) : null;
  const results = await Promise.all([
    secureStore().set(POOL_KEY, pool),
    secureStore().set(ACTIVE_KEY, activeUid),
    ...removed.flatMap(({ uid }) => storedKeysOf(uid)).map((key) => secureStore().remove(key)),
  ]);
  const isStored = results.every(Boolean);
  if (isStored) notifyOtherTabs();
  return isStored;
}

/**
 * Saves `accounts` with `account` as the active one. Replaces its older entry in the list, or adds
 * it at the end.
 */
export function saveActiveAccount(account: SavedAccount, accounts: readonly SavedAccount[]) {
  const isInList = accounts.some(({ uid }) => uid === account.uid);
  return save({
    accounts: isInList
      ? accounts.map((other) => (other.uid === account.uid ? account : other))
      : [...accounts, account],
    activeUid: account.uid,
  });
}

/**
 * Deletes a token that the exchange has rejected, but not a newer one of the same account. If the
 * user was signing out of the account, removes all accounts that were being signed out.
 */
export function expireSavedToken(credential: Credential) {
  if (!isCredentialSaved(credential)) return;
  if (isSignOutPending(credential))
    return void dropSavedAccounts(savedAccounts().filter(isSignOutPending));
  const { activeUid } = savedAccountsStore.getState();
  // The exchange may have rejected the token because the password was changed elsewhere. This
  // device must no longer accept the old password.
  void secureStore().remove(passwordVerifierKey(credential.uid));
  save({
    accounts: savedAccounts().map((account) =>
      isSameCredential(account, credential) ? { ...account, token: '' } : account,
    ),
    activeUid: activeUid === credential.uid ? null : activeUid,
  });
}

/**
 * Deletes everything that is stored for these accounts, except for those that have signed in again
 * meanwhile. Returns whether the device has deleted it.
 */
export function dropSavedAccounts(unwanted: readonly SavedAccount[]): Promise<boolean> {
  const droppedUids = unwanted.filter(isCredentialSaved).map(({ uid }) => uid);
  const { activeUid } = savedAccountsStore.getState();
  return save({
    accounts: savedAccounts().filter(({ uid }) => !droppedUids.includes(uid)),
    activeUid: activeUid && droppedUids.includes(activeUid) ? null : activeUid,
  });
}

export const forgetAllAccounts = () => save({ accounts: [], activeUid: null });

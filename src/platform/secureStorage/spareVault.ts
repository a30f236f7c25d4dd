import { type EncryptedVault, encryptedVault, isSettledInTime, SPARE_IN_USE } from './browserVault';
import type { SecureBackend } from './SecureStore';

/** Marks a removed entry, because the main vault may still contain it. */
const REMOVED = '';

/** Time that the main vault gets in addition to the first timeout. */
const EXTRA_TIMEOUT_MS = 300;

/** Moves the entries of the spare vault to the main one, where they replace older values. */
async function moveEntriesToMain(mainVault: EncryptedVault, spareVault: EncryptedVault) {
  const entries = await spareVault.load();
  for (const [name, value] of entries) await mainVault.write(name, value || null);
  for (const [name] of entries) await spareVault.write(name, null);
  localStorage.removeItem(SPARE_IN_USE);
}

/**
 * Returns the spare vault while the main one can't be opened. Otherwise returns the main one, after
 * moving the entries of the spare one there.
 */
export async function chooseVault(mainVault: EncryptedVault): Promise<SecureBackend> {
  const spareVault = encryptedVault('tembix-vault-spare');
  const isSpareOpen = await isSettledInTime(spareVault.open());
  // If the phone is only slow, the main vault has been opened by now.
  if (!isSpareOpen || (await isSettledInTime(mainVault.open(), EXTRA_TIMEOUT_MS))) {
    if (isSpareOpen) await moveEntriesToMain(mainVault, spareVault);
    return mainVault;
  }
  return {
    load: async () => (await spareVault.load()).filter(([, value]) => value !== REMOVED),
    write(name, value) {
      localStorage.setItem(SPARE_IN_USE, 'true');
      return spareVault.write(name, value ?? REMOVED);
    },
  };
}

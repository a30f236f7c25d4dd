import { type EncryptedVault, encryptedVault, isSettledInTime, SPARE_IN_USE } from './browserVault';
import type { SecureBackend } from './SecureStore';

/** Marks a removed entry, because the usual vault may still contain it. */
const GONE = '';

/** Moves the entries of the spare vault to the usual one, where they replace older values. */
async function takeBack(usual: EncryptedVault, spare: EncryptedVault) {
  const entries = await spare.load();
  for (const [name, value] of entries) await usual.write(name, value || null);
  for (const [name] of entries) await spare.write(name, null);
  localStorage.removeItem(SPARE_IN_USE);
}

/**
 * Returns the spare vault while the usual one can't be opened. Otherwise returns the usual one,
 * after moving the entries of the spare one there.
 */
export async function chooseVault(usual: EncryptedVault): Promise<SecureBackend> {
  const spare = encryptedVault('tembix-vault-spare');
  const canSpare = await isSettledInTime(spare.open());
  // If the phone is only slow, the usual vault has been opened by now.
  if (!canSpare || (await isSettledInTime(usual.open(), 300))) {
    if (canSpare) await takeBack(usual, spare);
    return usual;
  }
  return {
    load: async () => (await spare.load()).filter(([, value]) => value !== GONE),
    write(name, value) {
      localStorage.setItem(SPARE_IN_USE, 'true');
      return spare.write(name, value ?? GONE);
    },
  };
}

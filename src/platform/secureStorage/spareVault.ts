import { isAnswered, type SealedVault, SPARE_IN_USE, sealedVault } from './browserVault';
import type { SecureBackend } from './SecureStore';

/** Stands for what was removed: the usual vault may still have it. */
const GONE = '';

/** What was written last counts. */
async function takeBack(usual: SealedVault, spare: SealedVault) {
  const entries = await spare.load();
  for (const [name, value] of entries) await usual.write(name, value || null);
  for (const [name] of entries) await spare.write(name, null);
  localStorage.removeItem(SPARE_IN_USE);
}

/** The spare vault, or the usual one with all that was kept in the other while it was shut. */
export async function chooseVault(usual: SealedVault): Promise<SecureBackend> {
  const spare = sealedVault('tembix-vault-spare');
  const canSpare = await isAnswered(spare.open());
  // On a phone that is merely slow, the one that was asked first is open by now.
  if (!canSpare || (await isAnswered(usual.open(), 300))) {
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

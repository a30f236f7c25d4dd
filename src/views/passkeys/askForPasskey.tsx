import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';
import type { PasskeyOutcome } from './PasskeySheet';
import { hasPasskey, type PasskeyOwner } from './requests';

/**
 * Asks for a passkey, if there is one: `otherWay` says what else the user can choose. Answers the
 * token that stands for the proof; "otherWay", also when there is no passkey; null when the user
 * gave up.
 */
export async function askForPasskey(
  owner: PasskeyOwner,
  otherWay: string,
): Promise<PasskeyOutcome | null> {
  if (!(await whileLoading(hasPasskey(owner)))) return 'otherWay';
  const parts = await loadOverlay(() => import('./PasskeySheet'));
  if (!parts) return 'otherWay';
  const outcome = await openOverlay<PasskeyOutcome>((control) => (
    <parts.PasskeySheet {...control} owner={owner} otherWay={otherWay} />
  ));
  return outcome ?? null;
}

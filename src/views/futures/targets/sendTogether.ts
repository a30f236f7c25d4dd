import type { Action, Refusal } from '@/data/sending';
import { reasonOf } from '@/net/http';
import { showToast } from '@/ui-kit/Toast/showToast';
import type { useChangePosition } from '../sending/useChangePosition';

interface Change {
  readonly action: Action<unknown>;
  /** Says what the refusal means, where its reason alone doesn't. */
  readonly refused?: (reason: string) => string;
}

/**
 * Sets some targets and takes others back with one tap: what waited for the answer to the first would
 * come too late. True when all of it is certain to be done.
 */
export async function sendTogether(
  send: ReturnType<typeof useChangePosition>['send'],
  changes: readonly Change[],
): Promise<boolean> {
  // What has gone well is no news beside what hasn't.
  let tellAll = (_arePlaced: boolean) => {};
  const areAllPlaced = new Promise<boolean>((resolve) => {
    tellAll = resolve;
  });
  const all = await Promise.all(
    changes.map(({ action, refused = (reason) => reason }) => {
      const onRefused = async (refusal: Refusal) => {
        await areAllPlaced;
        showToast(refused(reasonOf(refusal)));
      };
      return send(action, { onRefused, areAllPlaced });
    }),
  );
  tellAll(all.every(Boolean));
  return all.every(Boolean);
}

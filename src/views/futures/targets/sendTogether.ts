import type { Action, Refusal } from '@/data/sending';
import { reasonOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { type Telling, tellInTurn } from '@/views/sending';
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
  const isHere = watchPlace();
  // What has gone well is no news beside what hasn't.
  let tellAll = (_arePlaced: boolean) => {};
  const areAllPlaced = new Promise<boolean>((resolve) => {
    tellAll = resolve;
  });
  const all = await Promise.all(
    changes.map(({ action, refused }) => {
      const onRefused = (refusal: Refusal, { named }: Telling) => {
        // Empty for who has just read that he is blocked, but not yet which target still holds.
        const reason = reasonOf(refusal);
        const message = named(
          refused ? refused(reason || l10nTranslate('common_waf_block')) : reason,
        );
        const show = () => confirm({ message, confirmText: l10nTranslate('sending_iKnow') });
        return message && tellInTurn(show, { isHere: isHere() });
      };
      return send(action, { onRefused, areAllPlaced });
    }),
  );
  tellAll(all.every(Boolean));
  return all.every(Boolean);
}

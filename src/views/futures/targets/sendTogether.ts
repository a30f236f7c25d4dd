import type { Action, Refusal } from '@/data/sending';
import { reasonOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { type Placed, type Telling, tellInTurn } from '@/views/sending';
import type { useChangePosition } from '../sending/useChangePosition';

interface Changes {
  readonly setting: Action<unknown> | null;
  readonly removals: readonly Removal[];
}

interface Removal {
  readonly action: Action<unknown>;
  /** Says what the refusal means: its reason alone doesn't. */
  readonly refused: (reason: string) => string;
}

/**
 * Sets some targets and takes others back with one tap: what waited for the answer to the first would
 * come too late. True when all of it is certain to be done.
 */
export async function sendTogether(
  send: ReturnType<typeof useChangePosition>['send'],
  { setting, removals }: Changes,
): Promise<boolean> {
  const isHere = watchPlace();
  // Where an earlier change is in the way of what is set, the user reads that nothing was sent.
  let letRemovalsGo = (_may: boolean) => {};
  const mayRemove = new Promise<boolean>((resolve) => {
    letRemovalsGo = resolve;
  });

  const wordsFor = (refused = (reason: string): string | undefined => reason) => ({
    onRefused(refusal: Refusal, { named }: Telling) {
      const message = named(refused(reasonOf(refusal)));
      const show = () => confirm({ message, confirmText: l10nTranslate('sending_iKnow') });
      return message && tellInTurn(show, { isHere: isHere() });
    },
    // Each has an answer of its own, and the one may be refused.
    ...((setting ? 1 : 0) + removals.length > 1 && {
      onPlaced({ instead }: Placed<unknown>, { sayByName }: Telling) {
        const text = instead ?? l10nTranslate('trade_operationSuccessful');
        sayByName(text, instead ? 'info' : 'success');
      },
    }),
  });

  async function set(action: Action<unknown>) {
    const mayLeave = async () => {
      letRemovalsGo(true);
      return true;
    };
    return send({ ...action, mayLeave }, wordsFor()).finally(() => letRemovalsGo(false));
  }
  const remove = ({ action, refused }: Removal) =>
    send(
      { ...action, mayLeave: () => mayRemove },
      // Without a reason he has just read that he is blocked, but not yet which target still holds.
      wordsFor((reason) => refused(reason || l10nTranslate('common_waf_block'))),
    );

  if (!setting) letRemovalsGo(true);
  const all = await Promise.all([...(setting ? [set(setting)] : []), ...removals.map(remove)]);
  return all.every(Boolean);
}

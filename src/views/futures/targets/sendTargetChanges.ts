import type { Action, Refusal } from '@/data/sending';
import { failureMessageOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { type OutcomeReporter, type PlacedOutcome, queueOutcomeDialog } from '@/views/sending';
import type { useChangePosition } from '../sending/useChangePosition';

interface Changes {
  readonly newTargetsAction: Action<unknown> | null;
  readonly removals: readonly Removal[];
}

interface Removal {
  readonly action: Action<unknown>;
  /**
   * Returns the message for a refusal, as the reason alone doesn't say what it means for the user.
   */
  readonly refusalText: (reason: string) => string;
}

/**
 * Sets some targets and removes others with one tap. The removals don't wait for the response to
 * the new targets, which could delay them for too long. Resolves to true if all changes were
 * certainly made.
 */
export async function sendTargetChanges(
  send: ReturnType<typeof useChangePosition>['send'],
  { newTargetsAction, removals }: Changes,
): Promise<boolean> {
  const isStillHere = createStillHereCheck();
  // If the new targets can't be sent because an earlier change is pending, the removals aren't sent
  // either. The user is told that nothing was sent.
  let resolveMayRemove = (_mayRemove: boolean) => {};
  const mayRemove = new Promise<boolean>((resolve) => {
    resolveMayRemove = resolve;
  });

  const messagesFor = (refusalText = (reason: string): string | undefined => reason) => ({
    onRefused(refusal: Refusal, { addTitle }: OutcomeReporter) {
      const message = addTitle(refusalText(failureMessageOf(refusal)));
      const show = () => confirm({ message, confirmText: l10nTranslate('sending_iKnow') });
      return message && queueOutcomeDialog(show, { isStillHere: isStillHere() });
    },
    // Report each change separately, as one can be refused and the other not.
    ...((newTargetsAction ? 1 : 0) + removals.length > 1 && {
      onPlaced(
        { deviationText }: PlacedOutcome<unknown>,
        { showMessageWithTitle }: OutcomeReporter,
      ) {
        const text = deviationText ?? l10nTranslate('trade_operationSuccessful');
        showMessageWithTitle(text, deviationText ? 'info' : 'success');
      },
    }),
  });

  async function set(action: Action<unknown>) {
    const checkBeforeSending = async () => {
      resolveMayRemove(true);
      return true;
    };
    return send({ ...action, checkBeforeSending }, messagesFor()).finally(() =>
      resolveMayRemove(false),
    );
  }
  const remove = ({ action, refusalText }: Removal) =>
    send(
      { ...action, checkBeforeSending: () => mayRemove },
      // An empty reason means that the user has just been told that they are blocked. They still
      // need to know which target remains active.
      messagesFor((reason) => refusalText(reason || l10nTranslate('common_waf_block'))),
    );

  if (!newTargetsAction) resolveMayRemove(true);
  const all = await Promise.all([
    ...(newTargetsAction ? [set(newTargetsAction)] : []),
    ...removals.map(remove),
  ]);
  return all.every(Boolean);
}

import type { Action, Outcome, Refusal } from '@/data/sending';
import { nameOutcome, tellAwaited, tellUnknown } from '@/data/sending';
import { reasonOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { showToast, type ToastKind } from '@/ui-kit/Toast/showToast';
import type { ProvenAction } from './Proof';
import { tellInTurn } from './tellInTurn';

/**
 * After "Checking: …", or on another page, a message says what it is about: by then something else stands
 * on the screen.
 */
export type Named = (text: string | undefined) => string | undefined;

export interface Words<T> {
  /** Told when it is done; without it the screen shows that itself, to who is there in time. */
  readonly placed?: string;
  /**
   * In place of the short message, for what has to be read: ends when it has been. `instead` says what
   * else has come of it; `named` is for a short message of its own.
   */
  readonly onPlaced?: (data: T | null, instead: string | undefined, named: Named) => unknown;
  /** Of several changes with one tap: a part of them is told as done only when all are. */
  readonly areAllPlaced?: Promise<boolean>;
  /** Said where the exchange gives no reason for a refusal; without it, that something went wrong. */
  readonly refused?: string;
  /**
   * In place of the message that says why nothing was done; for one of its own with `named`. With a proof
   * it hears only what no other code mends, or comes when no sheet asks for codes any more.
   */
  readonly onRefused?: (refusal: Refusal, named: Named) => unknown;
  /** In place of the advice to look for oneself, where nobody knows what has come of it. */
  readonly onUnknown?: () => unknown;
  /** With a proof: says which refusals no other code mends. Those go to `onRefused`. */
  readonly isFinal?: (refusal: Refusal) => boolean | Promise<boolean>;
}

const toast = (text: string | undefined, kind?: ToastKind) =>
  new Promise<void>((onRead) => showToast(text, kind, { onRead }));

type Place = Parameters<typeof tellInTurn>[1];

const insist = (title: string | undefined, message: string, place?: Place) =>
  tellInTurn(() => confirm({ title, message, confirmText: l10nTranslate('sending_iKnow') }), place);

/** What had to be proved moves money, or decides who gets in: nobody may miss that it wasn't done. */
export async function tellGravely(
  { find }: Pick<Action<unknown>, 'find'>,
  reason: string,
  place?: Place,
) {
  // Without one it has been told already.
  if (reason) await insist(find.title(), l10nTranslate('sending_refused', { reason }), place);
}

/** What the user must not miss stays until it has been read. Ends when he has. */
export async function tellOutcome<T>(
  outcome: Outcome<T>,
  action: ProvenAction<T>,
  words: Words<T>,
  { isLate, isHere }: { readonly isLate: boolean; readonly isHere: () => boolean },
): Promise<void> {
  const { find, key, awaits = [], proof, isTap = true } = action;
  const { placed, refused } = words;
  const named: Named = (text) =>
    text && (isLate || !isHere()) ? nameOutcome(find.title(), text) : text;
  switch (outcome.kind) {
    case 'placed': {
      if (words.areAllPlaced && !outcome.instead && !(await words.areAllPlaced)) return;
      if (words.onPlaced) return void (await words.onPlaced(outcome.data, outcome.instead, named));
      // What a screen shows by itself doesn't reach who has gone, nor end a "Checking: …".
      const isUnseen = isLate || (isTap && !isHere());
      const done = isUnseen ? (find.placed?.() ?? l10nTranslate('sending_done')) : undefined;
      return toast(named(outcome.instead ?? placed ?? done), 'success');
    }
    case 'refused': {
      if (words.onRefused) return void (await words.onRefused(outcome, named));
      const reason = reasonOf(outcome, refused);
      return proof ? tellGravely(action, reason, { isHere: isHere() }) : toast(named(reason));
    }
    case 'busy':
      return tellAwaited([key, ...awaits]);
    case 'dropped':
      return insist(named(l10nTranslate('sending_dropped')), l10nTranslate('sending_droppedTips'), {
        isHere: isHere(),
      });
    case 'unknown':
      return void (await (words.onUnknown ? words.onUnknown() : tellUnknown(find)));
  }
}

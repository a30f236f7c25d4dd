import type { Action, Outcome, Refusal } from '@/data/sending';
import { nameOutcome, sayTo, tellAwaited, tellUnknown, whyDropped } from '@/data/sending';
import { reasonOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import type { ToastKind } from '@/ui-kit/Toast/showToast';
import type { ProvenAction } from './Proof';
import { tellInTurn } from './tellInTurn';

type Say = (text: string | undefined, kind?: ToastKind) => void;

export interface Telling {
  /**
   * After "Checking: …", and for who had gone to another page when the answer came: by then something else
   * stands on the screen, and what is told names the change.
   */
  readonly isNamed: boolean;
  /** By a short message. What came of the change isn't over before the user has read it. */
  readonly say: Say;
  /** The same, where it always names the change. */
  readonly sayByName: Say;
  /** For a dialog, or a page. */
  readonly named: (text: string | undefined) => string | undefined;
}

export type Placed<T> = Extract<Outcome<T>, { readonly kind: 'placed' }>;

export interface Words<T> {
  /** Told when it is done; without it the screen shows that itself, to who is there in time. */
  readonly placed?: string;
  /** In place of the short message: ends when it has been read. */
  readonly onPlaced?: (outcome: Placed<T>, telling: Telling) => unknown;
  /** Said where the exchange gives no reason for a refusal; without it, that something went wrong. */
  readonly refused?: string;
  /**
   * In place of the message that says why nothing was done. With a proof it hears only what no other code
   * mends, or comes when no sheet asks for codes any more.
   */
  readonly onRefused?: (refusal: Refusal, telling: Telling) => unknown;
  /** In place of the advice to look for oneself, where nobody knows what has come of it. */
  readonly onUnknown?: () => unknown;
  /** With a proof: says which refusals no other code mends. Those go to `onRefused`. */
  readonly isFinal?: (refusal: Refusal) => boolean | Promise<boolean>;
}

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

interface Teller {
  readonly owner: string | null;
  readonly isLate: boolean;
  readonly isHere: () => boolean;
}

/** What the user must not miss stays until it has been read. Ends when he has. */
export async function tellOutcome<T>(
  outcome: Outcome<T>,
  action: ProvenAction<T>,
  words: Words<T>,
  { owner, isLate, isHere }: Teller,
): Promise<void> {
  const { find, key, awaits = [], proof, isTap = true } = action;
  const { placed, refused } = words;
  const isNamed = isLate || !isHere();
  const readings: unknown[] = [];
  const sayByName: Say = (text, kind) =>
    text && readings.push(sayTo(owner, text, { kind, title: find.title() }));
  const say: Say = (text, kind) => {
    // After its first words he may have gone on to the next one.
    if (isNamed || readings.length > 0) sayByName(text, kind);
    else if (text) readings.push(sayTo(owner, text, { kind }));
  };
  const named: Telling['named'] = (text) =>
    text && isNamed ? nameOutcome(find.title(), text) : text;
  const telling = { isNamed, say, sayByName, named };
  switch (outcome.kind) {
    case 'placed': {
      if (words.onPlaced) {
        await words.onPlaced(outcome, telling);
        break;
      }
      // What a screen shows by itself doesn't reach who has gone, nor end a "Checking: …".
      const isUnseen = isLate || (isTap && !isHere());
      const done = isUnseen ? (find.placed?.() ?? l10nTranslate('sending_done')) : undefined;
      const { instead } = outcome;
      if (instead && proof) await insist(find.title(), instead, { isHere: isHere() });
      else say(instead ?? placed ?? done, instead ? 'info' : 'success');
      break;
    }
    case 'refused': {
      const reason = reasonOf(outcome, refused);
      if (words.onRefused) await words.onRefused(outcome, telling);
      else if (proof) await tellGravely(action, reason, { isHere: isHere() });
      else say(reason);
      break;
    }
    case 'busy':
      return tellAwaited([key, ...awaits]);
    case 'dropped':
      return insist(
        l10nTranslate('sending_dropped'),
        whyDropped(isNamed ? find.title() : undefined),
        { isHere: isHere() },
      );
    case 'unknown':
      return void (await (words.onUnknown ? words.onUnknown() : tellUnknown(find)));
  }
  await Promise.all(readings);
}

import type { Action, Outcome, Refusal } from '@/data/sending';
import {
  joinTitleAndText,
  showBlockingAction,
  showMessageTo,
  showUnknownOutcome,
  whyDropped,
} from '@/data/sending';
import { failureMessageOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import type { ToastKind } from '@/ui-kit/Toast/showToast';
import { queueOutcomeDialog } from './queueOutcomeDialog';
import type { VerifiableAction } from './Verification';

type Say = (text: string | undefined, kind?: ToastKind) => void;

export interface OutcomeReporter {
  /**
   * True if messages name the action, because the user has moved to another page or has seen
   * "Checking: …".
   */
  readonly isNamed: boolean;
  /** Shows a toast. The action is pending until the user has seen it. */
  readonly say: Say;
  /** Like `say`, but always names the action. */
  readonly sayByName: Say;
  /** Adds the name of the action to the text of a dialog or page, if `isNamed`. */
  readonly named: (text: string | undefined) => string | undefined;
}

export type PlacedOutcome<T> = Extract<Outcome<T>, { readonly kind: 'placed' }>;

export interface OutcomeMessages<T> {
  /**
   * Success message. Without it, the page displays the success itself, and only users who have left
   * the page get a message.
   */
  readonly placed?: string;
  /** Replaces the success message. Must resolve when the user has seen the outcome. */
  readonly onPlaced?: (outcome: PlacedOutcome<T>, telling: OutcomeReporter) => unknown;
  /**
   * Message if the exchange gives no reason for a refusal. By default it says that something went
   * wrong.
   */
  readonly refused?: string;
  /**
   * Replaces the message about a refusal. With `proof`, it is called only if another code wouldn't
   * help, or if the sheet for codes is closed.
   */
  readonly onRefused?: (refusal: Refusal, telling: OutcomeReporter) => unknown;
  /** Replaces the advice to check the records if the outcome is unknown. */
  readonly onUnknown?: () => unknown;
  /** With `proof`: returns true if another code wouldn't help. `onRefused` is then called. */
  readonly isFinal?: (refusal: Refusal) => boolean | Promise<boolean>;
}

type Place = Parameters<typeof queueOutcomeDialog>[1];

const insist = (title: string | undefined, message: string, place?: Place) =>
  queueOutcomeDialog(
    () => confirm({ title, message, confirmText: l10nTranslate('sending_iKnow') }),
    place,
  );

/**
 * Shows a refusal in a dialog that the user must confirm. For actions that need verification, as
 * they move money or control access to the account.
 */
export async function showRefusalDialog(
  { find }: Pick<Action<unknown>, 'find'>,
  reason: string,
  place?: Place,
) {
  // The reason is empty if the user has already seen it.
  if (reason) await insist(find.title(), l10nTranslate('sending_refused', { reason }), place);
}

interface Teller {
  readonly owner: string | null;
  readonly isLate: boolean;
  readonly isHere: () => boolean;
}

/** Shows the outcome. Resolves when the user has seen it; important messages stay until then. */
export async function showActionOutcome<T>(
  outcome: Outcome<T>,
  action: VerifiableAction<T>,
  words: OutcomeMessages<T>,
  { owner, isLate, isHere }: Teller,
): Promise<void> {
  const { find, key, awaits = [], proof, isTap = true } = action;
  const { placed, refused } = words;
  const isNamed = isLate || !isHere();
  const readings: unknown[] = [];
  const sayByName: Say = (text, kind) =>
    text && readings.push(showMessageTo(owner, text, { kind, title: find.title() }));
  const say: Say = (text, kind) => {
    // After the first message, the user may have moved on to something else, so the next ones name
    // the action.
    if (isNamed || readings.length > 0) sayByName(text, kind);
    else if (text) readings.push(showMessageTo(owner, text, { kind }));
  };
  const named: OutcomeReporter['named'] = (text) =>
    text && isNamed ? joinTitleAndText(find.title(), text) : text;
  const telling = { isNamed, say, sayByName, named };
  switch (outcome.kind) {
    case 'placed': {
      if (words.onPlaced) {
        await words.onPlaced(outcome, telling);
        break;
      }
      // The page displays the success itself. Users who have left it don't see that, and "Checking:
      // …" has to be followed by a message.
      const isUnseen = isLate || (isTap && !isHere());
      const done = isUnseen ? (find.placed?.() ?? l10nTranslate('sending_done')) : undefined;
      const { instead } = outcome;
      if (instead && proof) await insist(find.title(), instead, { isHere: isHere() });
      else say(instead ?? placed ?? done, instead ? 'info' : 'success');
      break;
    }
    case 'refused': {
      const reason = failureMessageOf(outcome, refused);
      if (words.onRefused) await words.onRefused(outcome, telling);
      else if (proof) await showRefusalDialog(action, reason, { isHere: isHere() });
      else say(reason);
      break;
    }
    case 'busy':
      return showBlockingAction([key, ...awaits]);
    case 'dropped':
      return insist(
        l10nTranslate('sending_dropped'),
        whyDropped(isNamed ? find.title() : undefined),
        { isHere: isHere() },
      );
    case 'unknown':
      return void (await (words.onUnknown ? words.onUnknown() : showUnknownOutcome(find)));
  }
  await Promise.all(readings);
}

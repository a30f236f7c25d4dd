import type { Action, Outcome, Refusal } from '@/data/sending';
import {
  droppedReasonText,
  joinTitleAndText,
  showBlockingAction,
  showMessageTo,
  showUnknownOutcome,
} from '@/data/sending';
import { failureMessageOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import type { ToastKind } from '@/ui-kit/Toast/showToast';
import { queueOutcomeDialog } from './queueOutcomeDialog';
import type { VerifiableAction } from './Verification';

type ShowMessage = (text: string | undefined, kind?: ToastKind) => void;

export interface OutcomeReporter {
  /**
   * Whether messages start with the title of the action, because the user has moved to another page
   * or has seen "Checking: …".
   */
  readonly hasTitle: boolean;
  /** Shows a toast. The action is pending until the user has seen it. */
  readonly showMessage: ShowMessage;
  /** Like `showMessage`, but always with the title of the action. */
  readonly showMessageWithTitle: ShowMessage;
  /** Adds the title of the action to the text of a dialog or page, if `hasTitle`. */
  readonly addTitle: (text: string | undefined) => string | undefined;
}

export type PlacedOutcome<T> = Extract<Outcome<T>, { readonly kind: 'placed' }>;

export interface OutcomeMessages<T> {
  /**
   * Success message. Without it, the page displays the success itself, and only users who have left
   * the page or have seen "Checking: …" get a message.
   */
  readonly placed?: string;
  /** Replaces the success message. Must resolve when the user has seen the outcome. */
  readonly onPlaced?: (outcome: PlacedOutcome<T>, reporter: OutcomeReporter) => unknown;
  /**
   * Message if the exchange gives no reason for a refusal. By default it says that something went
   * wrong.
   */
  readonly refused?: string;
  /**
   * Replaces the message about a refusal. With `verification`, it is called only if another code
   * wouldn't help, or if the sheet for codes is closed.
   */
  readonly onRefused?: (refusal: Refusal, reporter: OutcomeReporter) => unknown;
  /** Replaces the advice to check the records if the outcome is unknown. */
  readonly onUnknown?: () => unknown;
  /**
   * With `verification`: returns true if another code wouldn't help. `onRefused` is then called.
   */
  readonly isFinal?: (refusal: Refusal) => boolean | Promise<boolean>;
}

type DialogOptions = Parameters<typeof queueOutcomeDialog>[1];

const showOutcomeDialog = (title: string | undefined, message: string, options?: DialogOptions) =>
  queueOutcomeDialog(
    () => confirm({ title, message, confirmText: l10nTranslate('sending_iKnow') }),
    options,
  );

/**
 * Shows a refusal in a dialog that the user must confirm. For actions that need verification, as
 * they move money or control access to the account.
 */
export async function showRefusalDialog(
  { lookUp }: Pick<Action<unknown>, 'lookUp'>,
  reason: string,
  options?: DialogOptions,
) {
  // The reason is empty if the user has already seen it.
  if (reason)
    await showOutcomeDialog(lookUp.title(), l10nTranslate('sending_refused', { reason }), options);
}

interface OutcomeContext {
  readonly owner: string | null;
  readonly isLate: boolean;
  readonly isStillHere: () => boolean;
}

/** Shows the outcome. Resolves when the user has seen it; important messages stay until then. */
export async function showActionOutcome<T>(
  outcome: Outcome<T>,
  action: VerifiableAction<T>,
  messages: OutcomeMessages<T>,
  { owner, isLate, isStillHere }: OutcomeContext,
): Promise<void> {
  const { lookUp, key, awaits = [], verification, isTap = true } = action;
  const { placed, refused } = messages;
  const hasTitle = isLate || !isStillHere();
  const untilSeen: unknown[] = [];
  const showMessageWithTitle: ShowMessage = (text, kind) =>
    text && untilSeen.push(showMessageTo(owner, text, { kind, title: lookUp.title() }));
  const showMessage: ShowMessage = (text, kind) => {
    // After the first message, the user may have moved on to something else, so the next ones name
    // the action.
    if (hasTitle || untilSeen.length > 0) showMessageWithTitle(text, kind);
    else if (text) untilSeen.push(showMessageTo(owner, text, { kind }));
  };
  const addTitle: OutcomeReporter['addTitle'] = (text) =>
    text && hasTitle ? joinTitleAndText(lookUp.title(), text) : text;
  const reporter = { hasTitle, showMessage, showMessageWithTitle, addTitle };
  switch (outcome.kind) {
    case 'placed': {
      if (messages.onPlaced) {
        await messages.onPlaced(outcome, reporter);
        break;
      }
      // The page displays the success itself. Users who have left it don't see that, and "Checking:
      // …" has to be followed by a message.
      const isUnseen = isLate || (isTap && !isStillHere());
      const doneText = isUnseen
        ? (lookUp.successText?.() ?? l10nTranslate('sending_done'))
        : undefined;
      const { deviationText } = outcome;
      if (deviationText && verification)
        await showOutcomeDialog(lookUp.title(), deviationText, { isStillHere: isStillHere() });
      else showMessage(deviationText ?? placed ?? doneText, deviationText ? 'info' : 'success');
      break;
    }
    case 'refused': {
      const reason = failureMessageOf(outcome, refused);
      if (messages.onRefused) await messages.onRefused(outcome, reporter);
      else if (verification)
        await showRefusalDialog(action, reason, { isStillHere: isStillHere() });
      else showMessage(reason);
      break;
    }
    case 'busy':
      return showBlockingAction([key, ...awaits]);
    case 'dropped':
      return showOutcomeDialog(
        l10nTranslate('sending_dropped'),
        droppedReasonText(hasTitle ? lookUp.title() : undefined),
        { isStillHere: isStillHere() },
      );
    case 'unknown':
      return void (await (messages.onUnknown ? messages.onUnknown() : showUnknownOutcome(lookUp)));
  }
  await Promise.all(untilSeen);
}

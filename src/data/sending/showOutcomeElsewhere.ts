import { loadWithRetry } from '@/lib/loadWithRetry';
import { queuePrompt, showBeforePrompts } from '@/navigation';
import { currentSession, isCurrentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { preloadOverlays } from '@/ui-kit/overlays/preloadOverlays';
import { untilAppVisible } from '@/ui-kit/Toast/untilAppVisible';
import { type Attempt, canSeeOutcome, isOutcomeUnseen, markOutcomeSeen } from './attempts';
import type { LookUp } from './defineLookUp';
import { clearWaitingUser, noteDisplayedOutcome } from './displayedOutcomes';
import type { Outcome } from './outcome';
import { showMessageTo } from './showMessageTo';

async function showRecordsDialog(
  { openRecords }: Pick<LookUp, 'openRecords'>,
  texts: { readonly title: string; readonly message: string },
  found: readonly string[] = [],
  isAboveAllPages = false,
) {
  const { uid, ended } = currentSession();
  // Retries until the dialog's code is loaded. If loading failed on a bad connection, the message
  // would count as seen.
  await loadWithRetry(preloadOverlays);
  const openDialog = () =>
    confirm({
      ...texts,
      // A guest can be taken to another page meanwhile, where the dialog must stay visible.
      aboveAllPages: isAboveAllPages || uid === null,
      signal: ended,
      confirmText: l10nTranslate(openRecords ? 'sending_records' : 'sending_iKnow'),
      ...(openRecords && { cancelText: l10nTranslate('sending_later') }),
    });
  if (await showBeforePrompts(openDialog)) openRecords?.(found);
}

const unknownMessageOf = ({ unknownText, openRecords }: LookUp) =>
  unknownText?.() ?? l10nTranslate(openRecords ? 'sending_unknownTips' : 'sending_unknownSetting');

/**
 * Shows that the outcome is unknown. Names the action, as the user may have moved on to something
 * else while the records were checked.
 */
export const showUnknownOutcome = (lookUp: LookUp) =>
  showRecordsDialog(lookUp, { title: lookUp.title(), message: unknownMessageOf(lookUp) });

/**
 * Returns the text below the headline "Not sent": the reason, after the title of the action if the
 * screen doesn't show it.
 */
export const droppedReasonText = (title?: string) =>
  [title, l10nTranslate('sending_droppedTips')].filter(Boolean).join('\n');

function dialogTexts(outcome: Outcome, lookUp: LookUp, message: string) {
  const title = lookUp.title();
  if (outcome.kind === 'dropped') {
    return { title: l10nTranslate('sending_dropped'), message: droppedReasonText(title) };
  }
  const isPlacedOrder = lookUp.isOrder && outcome.kind === 'placed' && !outcome.deviationText;
  return isPlacedOrder ? { title: message, message: title } : { title, message };
}

const messageOf = (outcome: Outcome, lookUp: LookUp): string | null => {
  switch (outcome.kind) {
    case 'placed':
      return outcome.deviationText ?? lookUp.successText?.() ?? l10nTranslate('sending_done');
    case 'refused':
      return outcome.message
        ? l10nTranslate('sending_refused', { reason: outcome.message })
        : l10nTranslate('sending_refusedTips');
    case 'unknown':
      return unknownMessageOf(lookUp);
    case 'dropped':
      return l10nTranslate('sending_droppedTips');
    default:
      return null;
  }
};

/** IDs of the attempts whose outcome is displayed above all pages. */
const displayedAbove = new Set<string>();

/**
 * Shows the outcome to a user who has moved on to something else or restarted the app. The message
 * therefore names the action. Only the user who sent the action sees it; if they aren't signed in,
 * it waits for them.
 */
export async function showOutcomeElsewhere(
  attempt: Attempt,
  lookUp: LookUp,
  outcome: Outcome,
): Promise<void> {
  const message = messageOf(outcome, lookUp);
  if (message === null) return markOutcomeSeen(attempt);
  const showToSender = async ({ isAboveAllPages }: { readonly isAboveAllPages: boolean }) => {
    const session = currentSession();
    if (!canSeeOutcome(attempt, session.uid) || !(await isOutcomeUnseen(attempt))) return;
    if (displayedAbove.has(attempt.id)) return;
    if (isAboveAllPages) displayedAbove.add(attempt.id);
    if (outcome.kind === 'placed') lookUp.afterwards?.();
    await showToastOrDialog(attempt, lookUp, outcome, message, isAboveAllPages);
    displayedAbove.delete(attempt.id);
    if (isCurrentSession(session)) markOutcomeSeen(attempt);
  };
  // The action has led to the sign-in page, where other messages don't pop up. This one must, as it
  // explains why the user is there.
  const hasEndedSession = attempt.endsSession && currentSession().uid === null;
  const wasUserWaiting = clearWaitingUser(attempt);
  if (!hasEndedSession && !wasUserWaiting) {
    return queuePrompt(() => showToSender({ isAboveAllPages: false }));
  }
  // Above the lock screen, somebody else could read and close the message.
  await untilAppVisible();
  await showToSender({ isAboveAllPages: true });
}

async function showToastOrDialog(
  attempt: Attempt,
  lookUp: LookUp,
  outcome: Outcome,
  message: string,
  isAboveAllPages: boolean,
) {
  if (outcome.kind === 'placed' && lookUp.isSetting) {
    noteDisplayedOutcome(attempt);
    return showMessageTo(attempt.uid, message, { kind: 'success', title: lookUp.title() });
  }
  const mayHaveRecord = outcome.kind === 'placed' || outcome.kind === 'unknown';
  const found = outcome.kind === 'placed' ? outcome.found : [];
  const records = mayHaveRecord ? lookUp : { ...lookUp, openRecords: null };
  await showRecordsDialog(records, dialogTexts(outcome, lookUp, message), found, isAboveAllPages);
}

import { loadForSure } from '@/lib/loadForSure';
import { showAtOnce, showInTurn } from '@/navigation';
import { currentSession, isCurrent } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { preloadOverlays } from '@/ui-kit/overlays/preloadOverlays';
import { untilInSight } from '@/ui-kit/Toast/untilInSight';
import { type Attempt, closeAttempt, isForUser, isUnread } from './attempts';
import type { LookUp } from './lookUp';
import type { Outcome } from './outcome';
import { noteReading, takeQuestion } from './reading';
import { sayTo } from './sayTo';

async function pointToRecords(
  { openRecords }: Pick<LookUp, 'openRecords'>,
  words: { readonly title: string; readonly message: string },
  found: readonly string[] = [],
  isAbove = false,
) {
  const { uid, ended } = currentSession();
  // What can't be had for a bad line would count as read.
  await loadForSure(preloadOverlays);
  const ask = () =>
    confirm({
      ...words,
      // Whoever is led to another page meanwhile reads it there.
      aboveAllPages: isAbove || uid === null,
      goesWith: ended,
      confirmText: l10nTranslate(openRecords ? 'sending_records' : 'sending_iKnow'),
      ...(openRecords && { cancelText: l10nTranslate('sending_later') }),
    });
  if (await showAtOnce(ask)) openRecords?.(found);
}

const unknownText = ({ unknown, openRecords }: LookUp) =>
  unknown?.() ?? l10nTranslate(openRecords ? 'sending_unknownTips' : 'sending_unknownSetting');

/** It was looked for, and meanwhile the user may have gone on to something else: it names what it was. */
export const tellUnknown = (lookUp: LookUp) =>
  pointToRecords(lookUp, { title: lookUp.title(), message: unknownText(lookUp) });

/** Below the headline "Not sent": what it was, unless that stands on the screen, and why. */
export const whyDropped = (title?: string) =>
  [title, l10nTranslate('sending_droppedTips')].filter(Boolean).join('\n');

function wordsFor(outcome: Outcome, lookUp: LookUp, message: string) {
  const title = lookUp.title();
  if (outcome.kind === 'dropped') {
    return { title: l10nTranslate('sending_dropped'), message: whyDropped(title) };
  }
  const isPlacedOrder = lookUp.isOrder && outcome.kind === 'placed' && !outcome.instead;
  return isPlacedOrder ? { title: message, message: title } : { title, message };
}

const messageOf = (outcome: Outcome, lookUp: LookUp): string | null => {
  switch (outcome.kind) {
    case 'placed':
      return outcome.instead ?? lookUp.placed?.() ?? l10nTranslate('sending_done');
    case 'refused':
      return outcome.message
        ? l10nTranslate('sending_refused', { reason: outcome.message })
        : l10nTranslate('sending_refusedTips');
    case 'unknown':
      return unknownText(lookUp);
    case 'dropped':
      return l10nTranslate('sending_droppedTips');
    default:
      return null;
  }
};

/** Told above all pages, where nobody can miss it. */
const shownAbove = new Set<string>();

/**
 * For a user who has gone on to something else, or has just opened the app again: it names what it was.
 * It is over only when he has read it, and nobody else does: if he isn't there, it waits for him.
 */
export async function tellElsewhere(
  attempt: Attempt,
  lookUp: LookUp,
  outcome: Outcome,
): Promise<void> {
  const message = messageOf(outcome, lookUp);
  if (message === null) return closeAttempt(attempt);
  const tell = async (isAbove: boolean) => {
    const session = currentSession();
    if (!isForUser(attempt, session.uid) || !(await isUnread(attempt))) return;
    if (shownAbove.has(attempt.id)) return;
    if (isAbove) shownAbove.add(attempt.id);
    if (outcome.kind === 'placed') lookUp.afterwards?.();
    await show(attempt, lookUp, outcome, message, isAbove);
    shownAbove.delete(attempt.id);
    if (isCurrent(session)) closeAttempt(attempt);
  };
  // It has led to the sign-in page, over which nothing else pops up: there he wants to know why.
  const hasEndedSession = attempt.endsSession && currentSession().uid === null;
  const isAskedFor = takeQuestion(attempt);
  if (!hasEndedSession && !isAskedFor) return showInTurn(() => tell(false));
  // Above the lock somebody else could read it, and tap it away.
  await untilInSight();
  await tell(true);
}

async function show(
  attempt: Attempt,
  lookUp: LookUp,
  outcome: Outcome,
  message: string,
  isAbove: boolean,
) {
  if (outcome.kind === 'placed' && lookUp.isSetting) {
    noteReading(attempt);
    return sayTo(attempt.uid, message, { kind: 'success', title: lookUp.title() });
  }
  const mayHaveRecord = outcome.kind === 'placed' || outcome.kind === 'unknown';
  const found = outcome.kind === 'placed' ? outcome.found : [];
  const records = mayHaveRecord ? lookUp : { ...lookUp, openRecords: null };
  await pointToRecords(records, wordsFor(outcome, lookUp, message), found, isAbove);
}

import type { QueryClient } from '@tanstack/react-query';
import { onSignedIn } from '@/session';
import { l10nTranslate } from '@/texts';
import { ANALYSES, type Analysis } from '../analyses';
import { addNote, chats, isAssistantBusy, shownChat } from '../chat/chats';
import { emptyPageFor, isOfAnalysis } from '../chat/emptyPage';
import { findObstacle, hasPositions } from '../chat/obstacles';
import { addTurn } from '../chat/runChat';

/** Since the user has signed in, until the first analysis or the reason why there is none. */
let isDue = false;

/** The welcome says that one comes, also to who had signed in before he was shown around. */
export function promiseAnalysis() {
  isDue = true;
}

onSignedIn(({ isKept, cameFrom }) => {
  isDue = !isKept && cameFrom === null;
  return () => {
    isDue = false;
  };
});

/**
 * Once after a sign-in the assistant begins by itself: with the positions that there are, or a plan for the
 * first one. It only reads.
 */
export async function analyseFirst(client: QueryClient): Promise<void> {
  const chat = shownChat();
  if (!isDue || !chat || isAssistantBusy()) return;
  isDue = false;
  const isCurrent = () => chats.getState().shown === chat.key && !isAssistantBusy();
  const analysis: Analysis = (await hasPositions())
    ? 'REBALANCING_ALGORITHM'
    : 'RECOMMENDED_TRADING_PLAN_GENERATION';
  const obstacle = await findObstacle(client, analysis);
  // Once: where the next answer is lost, it would begin below what was said.
  const known = { ...chat, isOfAnalysis: await isOfAnalysis(chat) };
  const isKnown = !known.sessionId || known.isOfAnalysis !== null;
  if (!isCurrent() || !isKnown) {
    isDue = shownChat() !== undefined;
    return;
  }
  if (obstacle === 'noAssets') {
    addNote(chat.key, { kind: obstacle, analysis: 'ACCOUNT_HEALTH_SCAN' });
  } else if (obstacle) {
    addNote(chat.key, { kind: obstacle, analysis });
  } else {
    const { key } = await emptyPageFor(known);
    const question = l10nTranslate(ANALYSES[analysis].title);
    addTurn(key, { question, analysis, isByItself: true });
  }
}

import type { QueryClient } from '@tanstack/react-query';
import { onSignedIn } from '@/session';
import { l10nTranslate } from '@/texts';
import { ANALYSES, type Analysis } from '../analyses';
import { addNote, chats, displayedChat, isAssistantBusy } from '../chat/chats';
import { beganWithAnalysis, ensureEmptyChat } from '../chat/emptyChat';
import { findAnalysisProblem, hasPositions } from '../chat/findAnalysisProblem';
import { addTurn } from '../chat/runChat';

/** True from sign-in until the first analysis has started, or the user has seen why it can't. */
let isDue = false;

/**
 * Makes the first analysis due, even if the user signed in long before. Called when the welcome
 * message is shown, as that announces the analysis.
 */
export function scheduleFirstAnalysis() {
  isDue = true;
}

onSignedIn(({ isRestored, previousUid }) => {
  isDue = !isRestored && previousUid === null;
  return () => {
    isDue = false;
  };
});

/**
 * Starts one analysis automatically after sign-in: of the open positions, or a trading plan if
 * there are none. It places no orders.
 */
export async function startFirstAnalysis(client: QueryClient): Promise<void> {
  const chat = displayedChat();
  if (!isDue || !chat || isAssistantBusy()) return;
  isDue = false;
  const isCurrent = () => chats.getState().displayedKey === chat.key && !isAssistantBusy();
  const analysis: Analysis = (await hasPositions())
    ? 'REBALANCING_ALGORITHM'
    : 'RECOMMENDED_TRADING_PLAN_GENERATION';
  const problem = await findAnalysisProblem(client, analysis);
  // Load the conversation's type here and pass it on: if `ensureEmptyChat` had to load it again and
  // failed, the analysis would start below the earlier messages.
  const chatWithType = { ...chat, isOfAnalysis: await beganWithAnalysis(chat) };
  const isTypeKnown = !chatWithType.sessionId || chatWithType.isOfAnalysis !== null;
  if (!isCurrent() || !isTypeKnown) {
    // Try again when the panel is opened next, unless the user has signed out.
    isDue = displayedChat() !== undefined;
    return;
  }
  if (problem === 'noAssets') {
    addNote(chat.key, { kind: problem, analysis: 'ACCOUNT_HEALTH_SCAN' });
  } else if (problem) {
    addNote(chat.key, { kind: problem, analysis });
  } else {
    const { key } = await ensureEmptyChat(chatWithType);
    const question = l10nTranslate(ANALYSES[analysis].title);
    addTurn(key, { question, analysis, isByItself: true });
  }
}

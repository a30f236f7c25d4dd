import { text } from '@/lib/read';
import { storedSetting } from '@/platform/storage';
import { currentSession } from '@/session';
import type { Turn } from './ChatState';
import { chats, displayedChat, showNewChat } from './chats';
import { leaveEmptyChat } from './emptyChat';
import { loadChat } from './loadChat';
import { runChat } from './runChat';
import { retryableFailure } from './sendQuestion';
import { type StoredQuestion, storedQuestions } from './storedQuestions';

/** ID of the signed-in user's last conversation. */
const lastSessionSetting = () =>
  storedSetting(`AI_LAST_SESSION_ID:${currentSession().uid}`, text, '', { of: 'phone' });

chats.subscribe(() => {
  const { sessionId } = displayedChat() ?? {};
  if (sessionId && lastSessionSetting().get() !== sessionId) lastSessionSetting().set(sessionId);
});

/**
 * Restores a question after a restart. If it was never sent, it is marked as failed, so that it
 * isn't sent hours later without the user's knowledge.
 */
function restoreTurn({ turn }: StoredQuestion): Turn {
  const wasSent = turn.state === 'asked' || turn.state === 'lost';
  const outcome = wasSent ? ({ state: 'lost', failure: null } as const) : retryableFailure();
  return { ...turn, answer: '', card: null, ...outcome };
}

/**
 * Reopens the conversations with unanswered questions, or else the last one. If a conversation is
 * already displayed, only updates its messages.
 */
export function resumeChats() {
  const displayed = displayedChat();
  if (displayed) {
    leaveEmptyChat(displayed);
    return void loadChat(displayed.key);
  }
  const initialStatus = (sessionId: string | null) => (sessionId ? 'loading' : 'ready');
  const questions = storedQuestions();
  for (const key of new Set(questions.map((question) => question.key))) {
    const chatQuestions = questions.filter((question) => question.key === key);
    const { sessionId, isOfAnalysis, hiddenUpTo } = chatQuestions.at(-1) as StoredQuestion;
    showNewChat({
      sessionId,
      isOfAnalysis,
      hiddenUpTo,
      status: initialStatus(sessionId),
      turns: chatQuestions.map(restoreTurn),
    });
  }
  const lastSessionId = lastSessionSetting().get();
  if (questions.length === 0)
    showNewChat({ sessionId: lastSessionId || null, status: initialStatus(lastSessionId) });
  for (const { key } of chats.getState().openChats) void runChat(key);
}

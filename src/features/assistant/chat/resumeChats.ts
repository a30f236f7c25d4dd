import { text } from '@/lib/read';
import { storedSetting } from '@/platform/storage';
import { currentSession } from '@/session';
import { retryableFailure } from './ask';
import type { Turn } from './ChatState';
import { chats, showNewChat, shownChat } from './chats';
import { leaveEmptyPage } from './emptyPage';
import { type KeptQuestion, keptQuestions } from './keptQuestions';
import { loadChat } from './loadChat';
import { runChat } from './runChat';

/** Id of the signed-in user's last conversation. */
const lastSession = () =>
  storedSetting(`AI_LAST_SESSION_ID:${currentSession().uid}`, text, '', { of: 'phone' });

chats.subscribe(() => {
  const { sessionId } = shownChat() ?? {};
  if (sessionId && lastSession().get() !== sessionId) lastSession().set(sessionId);
});

/**
 * Restores a question after a restart. If it was never sent, it is marked as failed, so that it
 * isn't sent hours later without the user.
 */
function takenUp({ turn }: KeptQuestion): Turn {
  const hasLeft = turn.state === 'asked' || turn.state === 'lost';
  const outcome = hasLeft ? ({ state: 'lost', failure: null } as const) : retryableFailure();
  return { ...turn, answer: '', card: null, ...outcome };
}

/**
 * Reopens the conversations with unanswered questions, or else the last one. If a conversation is
 * already displayed, only updates its messages.
 */
export function resumeChats() {
  const shown = shownChat();
  if (shown) {
    leaveEmptyPage(shown);
    return void loadChat(shown.key);
  }
  const status = (sessionId: string | null) => (sessionId ? 'loading' : 'ready');
  const questions = keptQuestions();
  for (const key of new Set(questions.map((question) => question.key))) {
    const own = questions.filter((question) => question.key === key);
    const { sessionId, isOfAnalysis, hiddenUpTo } = own.at(-1) as KeptQuestion;
    showNewChat({
      sessionId,
      isOfAnalysis,
      hiddenUpTo,
      status: status(sessionId),
      turns: own.map(takenUp),
    });
  }
  const last = lastSession().get();
  if (questions.length === 0) showNewChat({ sessionId: last || null, status: status(last) });
  for (const { key } of chats.getState().views) void runChat(key);
}

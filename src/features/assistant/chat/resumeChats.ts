import { text } from '@/lib/read';
import { storedChoice } from '@/platform/storage';
import { currentSession } from '@/session';
import { notAsked } from './ask';
import type { Turn } from './ChatView';
import { chats, showChat, shownChat } from './chats';
import { leaveEmptyPage } from './emptyPage';
import { type KeptQuestion, keptQuestions } from './keptQuestions';
import { loadChat } from './loadChat';
import { runChat } from './runChat';

/** Of the signed-in user. */
const lastSession = () =>
  storedChoice(`AI_LAST_SESSION_ID:${currentSession().uid}`, text, '', { of: 'phone' });

chats.subscribe(() => {
  const { sessionId } = shownChat() ?? {};
  if (sessionId && lastSession().get() !== sessionId) lastSession().set(sessionId);
});

/** What hadn't left the phone doesn't leave it hours later by itself. */
function takenUp({ turn }: KeptQuestion): Turn {
  const hasLeft = turn.state === 'asked' || turn.state === 'lost';
  const outcome = hasLeft ? ({ state: 'lost', failure: null } as const) : notAsked();
  return { ...turn, answer: '', card: null, ...outcome };
}

/** Goes on where the user has stopped: with what is unanswered, or the last conversation. */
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
    showChat({
      sessionId,
      isOfAnalysis,
      hiddenUpTo,
      status: status(sessionId),
      turns: own.map(takenUp),
    });
  }
  const last = lastSession().get();
  if (questions.length === 0) showChat({ sessionId: last || null, status: status(last) });
  for (const { key } of chats.getState().views) void runChat(key);
}

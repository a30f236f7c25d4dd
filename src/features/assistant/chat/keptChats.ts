import {
  flag,
  flagOrFalse,
  integer,
  integerOrNull,
  lenientList,
  list,
  oneOf,
  optional,
  type Reader,
  record,
  text,
} from '@/lib/read';
import { storedChoice } from '@/platform/storage';
import { l10nTranslate } from '@/texts';
import type { ChatView, Turn, TurnState } from './ChatView';
import { chats, showChat, shownChat } from './chats';
import { leaveEmptyPage } from './emptyPage';
import { loadChat } from './loadChat';
import { readAnalysis } from './Message';
import { runChat } from './runChat';

const lastSession = storedChoice('AI_LAST_SESSION_ID', text, '', { of: 'user' });

type KeptTurn = Pick<
  Turn,
  'id' | 'question' | 'analysis' | 'isByItself' | 'askedAt' | 'after' | 'state'
>;

interface KeptChat extends Pick<ChatView, 'sessionId' | 'isOfAnalysis' | 'hiddenUpTo'> {
  readonly turns: readonly KeptTurn[];
}

const STATES: readonly TurnState[] = ['waiting', 'asked', 'lost', 'answered', 'failed'];

const readKept: Reader<KeptChat> = record({
  sessionId: optional(text),
  isOfAnalysis: optional(flag),
  hiddenUpTo: integer,
  turns: list(
    record({
      id: text,
      question: text,
      analysis: readAnalysis,
      isByItself: flagOrFalse,
      askedAt: integer,
      after: integerOrNull,
      state: oneOf(...STATES),
    }),
  ),
});

/** What has been asked and not been answered yet: a reload, or the phone, may end the app at any time. */
const openChats = storedChoice('AI_OPEN_CHATS', lenientList(readKept), [], { of: 'user' });

const isOpen = ({ state, failure }: Turn) => state !== 'answered' && !failure?.isFinal;

function keep() {
  const open = chats.getState().views.flatMap(({ sessionId, isOfAnalysis, hiddenUpTo, turns }) => {
    const kept = turns.filter(isOpen).map(({ answer, card, failure, ...turn }): KeptTurn => turn);
    return kept.length > 0 ? [{ sessionId, isOfAnalysis, hiddenUpTo, turns: kept }] : [];
  });
  openChats.set(open);
  const { sessionId } = shownChat() ?? {};
  if (sessionId) lastSession.set(sessionId);
}

chats.subscribe(keep);

/** What hadn't left the phone doesn't leave it hours later by itself. */
const takenUp = (turn: KeptTurn): Turn => {
  const text = l10nTranslate('ai_connectionLost');
  const hasLeft = turn.state === 'asked' || turn.state === 'lost';
  const state = hasLeft ? 'lost' : 'failed';
  return {
    ...turn,
    answer: '',
    card: null,
    state,
    failure: hasLeft ? null : { text, isFinal: false },
  };
};

/** Goes on where the user has stopped: with what is unanswered, or the last conversation. */
export function resumeChats() {
  const shown = shownChat();
  if (shown) {
    leaveEmptyPage(shown);
    return void loadChat(shown.key);
  }
  const kept = openChats.get();
  const last = lastSession.get();
  const status = (sessionId: string | null) => (sessionId ? 'loading' : 'ready');
  for (const { turns, ...chat } of kept) {
    showChat({ ...chat, status: status(chat.sessionId), turns: turns.map(takenUp) });
  }
  if (kept.length === 0) showChat({ sessionId: last || null, status: status(last) });
  for (const { key } of chats.getState().views) void runChat(key);
}

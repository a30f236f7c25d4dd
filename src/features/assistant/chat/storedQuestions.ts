import { flag, flagOrFalse, integer, oneOf, optional, type Reader, record, text } from '@/lib/read';
import { secureEntries } from '@/platform/secureStorage/secureEntries';
import { currentSession, isSignedIn, onSessionEnd, savedAccounts, secureEntryKey } from '@/session';
import type { ChatState, Turn, TurnState } from './ChatState';
import { chats } from './chats';
import { readAnalysis } from './Message';

type StoredTurn = Pick<
  Turn,
  'id' | 'question' | 'analysis' | 'isByItself' | 'askedAt' | 'after' | 'state'
>;

/**
 * Question without an answer yet. Stored on the device, because a reload or the phone's system can
 * end the app at any time.
 */
export interface StoredQuestion
  extends Pick<ChatState, 'key' | 'sessionId' | 'isOfAnalysis' | 'hiddenUpTo'> {
  readonly turn: StoredTurn;
}

const STATES: readonly TurnState[] = ['waiting', 'asked', 'lost', 'answered', 'failed'];

const readQuestion: Reader<StoredQuestion> = record({
  key: text,
  sessionId: optional(text),
  isOfAnalysis: optional(flag),
  hiddenUpTo: text,
  turn: record({
    id: text,
    question: text,
    analysis: readAnalysis,
    isByItself: flagOrFalse,
    askedAt: integer,
    after: optional(text),
    state: oneOf(...STATES),
  }),
});

const isUnanswered = ({ state, failure }: Turn) => state !== 'answered' && !failure?.isFinal;

const questionsOf = (uid: string) => secureEntries(secureEntryKey(uid, 'question:'), readQuestion);

/** IDs of the stored turns that this tab displays. It must not remove those of other tabs. */
const ownTurnIds = new Set<string>();

onSessionEnd(({ uid }) => {
  const isAccountRemoved = !savedAccounts().some((account) => account.uid === uid);
  if (isAccountRemoved) for (const id of ownTurnIds) questionsOf(uid).remove(id);
  ownTurnIds.clear();
});

function storeQuestions() {
  const session = currentSession();
  // When a session ends, its conversations are cleared. The questions stay stored, so that users
  // find them again after switching accounts.
  if (!isSignedIn(session) || session.ended.aborted) return;
  const stored = questionsOf(session.uid);
  const unansweredIds = new Set<string>();
  for (const { key, sessionId, isOfAnalysis, hiddenUpTo, turns } of chats.getState().openChats) {
    for (const { answer, card, failure, ...turn } of turns.filter(isUnanswered)) {
      void stored.set(turn.id, { key, sessionId, isOfAnalysis, hiddenUpTo, turn });
      unansweredIds.add(turn.id);
      ownTurnIds.add(turn.id);
    }
  }
  for (const id of ownTurnIds) {
    if (unansweredIds.has(id)) continue;
    ownTurnIds.delete(id);
    stored.remove(id);
  }
}

chats.subscribe(storeQuestions);

/** Returns the stored questions of the signed-in user, the earliest first. */
export function storedQuestions(): StoredQuestion[] {
  const { uid } = currentSession();
  if (!uid) return [];
  return questionsOf(uid)
    .all()
    .sort((one, other) => one.turn.askedAt - other.turn.askedAt);
}

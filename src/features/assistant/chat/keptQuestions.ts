import { flag, flagOrFalse, integer, oneOf, optional, type Reader, record, text } from '@/lib/read';
import { secureEntries } from '@/platform/secureStorage/secureEntries';
import { currentSession, isSignedIn, onSignedIn, savedAccounts, secureEntryKey } from '@/session';
import type { ChatState, Turn, TurnState } from './ChatState';
import { chats } from './chats';
import { readAnalysis } from './Message';

type KeptTurn = Pick<
  Turn,
  'id' | 'question' | 'analysis' | 'isByItself' | 'askedAt' | 'after' | 'state'
>;

/**
 * Question without an answer yet. Stored on the device, because a reload or the phone's system can
 * end the app at any time.
 */
export interface KeptQuestion
  extends Pick<ChatState, 'key' | 'sessionId' | 'isOfAnalysis' | 'hiddenUpTo'> {
  readonly turn: KeptTurn;
}

const STATES: readonly TurnState[] = ['waiting', 'asked', 'lost', 'answered', 'failed'];

const readQuestion: Reader<KeptQuestion> = record({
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

const isOpen = ({ state, failure }: Turn) => state !== 'answered' && !failure?.isFinal;

const questionsOf = (uid: string) => secureEntries(secureEntryKey(uid, 'question:'), readQuestion);

/** Ids of the stored turns that this tab displays. It must not remove those of other tabs. */
const own = new Set<string>();

onSignedIn(({ uid }) => () => {
  const isForgotten = !savedAccounts().some((account) => account.uid === uid);
  if (isForgotten) for (const id of own) questionsOf(uid).remove(id);
  own.clear();
});

function keep() {
  const session = currentSession();
  // When a session ends, its conversations are cleared. The questions stay stored, so that users
  // find them again after switching accounts.
  if (!isSignedIn(session) || session.ended.aborted) return;
  const kept = questionsOf(session.uid);
  const open = new Set<string>();
  for (const { key, sessionId, isOfAnalysis, hiddenUpTo, turns } of chats.getState().views) {
    for (const { answer, card, failure, ...turn } of turns.filter(isOpen)) {
      void kept.set(turn.id, { key, sessionId, isOfAnalysis, hiddenUpTo, turn });
      open.add(turn.id);
      own.add(turn.id);
    }
  }
  for (const id of own) {
    if (open.has(id)) continue;
    own.delete(id);
    kept.remove(id);
  }
}

chats.subscribe(keep);

/** Returns the stored questions of the signed-in user, the earliest first. */
export function keptQuestions(): KeptQuestion[] {
  const { uid } = currentSession();
  if (!uid) return [];
  return questionsOf(uid)
    .all()
    .sort((one, other) => one.turn.askedAt - other.turn.askedAt);
}

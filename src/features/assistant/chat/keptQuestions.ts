import {
  flag,
  flagOrFalse,
  integer,
  integerOrNull,
  oneOf,
  optional,
  type Reader,
  record,
  text,
} from '@/lib/read';
import { errorText, log } from '@/platform/log';
import { secureStore } from '@/platform/secureStorage';
import { kvStore, removeStored } from '@/platform/storage';
import { currentSession, entryOfAccount, isSignedIn, onSignedIn, savedAccounts } from '@/session';
import type { ChatView, Turn, TurnState } from './ChatView';
import { chats } from './chats';
import { readAnalysis } from './Message';

type KeptTurn = Pick<
  Turn,
  'id' | 'question' | 'analysis' | 'isByItself' | 'askedAt' | 'after' | 'state'
>;

/** What has been asked and not been answered yet: a reload, or the phone, may end the app at any time. */
export interface KeptQuestion
  extends Pick<ChatView, 'key' | 'sessionId' | 'isOfAnalysis' | 'hiddenUpTo'> {
  readonly turn: KeptTurn;
}

const STATES: readonly TurnState[] = ['waiting', 'asked', 'lost', 'answered', 'failed'];

const readQuestion: Reader<KeptQuestion> = record({
  key: text,
  sessionId: optional(text),
  isOfAnalysis: optional(flag),
  hiddenUpTo: integer,
  turn: record({
    id: text,
    question: text,
    analysis: readAnalysis,
    isByItself: flagOrFalse,
    askedAt: integer,
    after: integerOrNull,
    state: oneOf(...STATES),
  }),
});

const isOpen = ({ state, failure }: Turn) => state !== 'answered' && !failure?.isFinal;

const entryOf = (uid: string, id: string) => entryOfAccount(uid, `question:${id}`);

/** Entries of questions that this tab shows: the others are for those tabs to remove. */
const own = new Set<string>();

onSignedIn(({ uid }) => () => {
  const isForgotten = !savedAccounts().some((account) => account.uid === uid);
  if (isForgotten) for (const entry of own) void secureStore().remove(entry);
  own.clear();
});

function keep() {
  const session = currentSession();
  // Who goes on to another account finds them again.
  if (!isSignedIn(session) || session.ended.aborted) return;
  const open = new Set<string>();
  for (const { key, sessionId, isOfAnalysis, hiddenUpTo, turns } of chats.getState().views) {
    for (const { answer, card, failure, ...turn } of turns.filter(isOpen)) {
      const question: KeptQuestion = { key, sessionId, isOfAnalysis, hiddenUpTo, turn };
      const entry = entryOf(session.uid, turn.id);
      const json = JSON.stringify(question);
      if (secureStore().get(entry) !== json) void secureStore().set(entry, json);
      open.add(entry);
      own.add(entry);
    }
  }
  for (const entry of own) {
    if (open.has(entry)) continue;
    own.delete(entry);
    void secureStore().remove(entry);
  }
}

chats.subscribe(keep);

/** Earlier versions kept them in clear, also of users who have signed out. */
function forgetPlainOnes() {
  for (const key of kvStore().keys()) if (key.startsWith('AI_OPEN_CHATS')) removeStored(key);
}

/** Those of the signed-in user, the earliest first. */
export function keptQuestions(): KeptQuestion[] {
  forgetPlainOnes();
  const { uid } = currentSession();
  if (!uid) return [];
  const entries = secureStore()
    .keys()
    .filter((key) => key.startsWith(entryOf(uid, '')));
  return entries
    .flatMap((entry) => {
      try {
        return readQuestion(JSON.parse(secureStore().get(entry) ?? ''));
      } catch (error) {
        log.warning(`stored question ignored: ${errorText(error)}`);
        void secureStore().remove(entry);
        return [];
      }
    })
    .sort((one, other) => one.turn.askedAt - other.turn.askedAt);
}

import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { waitForStore } from '@/lib/waitForStore';
import { serverNowMs } from '@/net/http';
import { onSignedIn } from '@/session';
import {
  BEFORE_FIRST_MESSAGE,
  type ChatState,
  isTurnPending,
  latestMessageId,
  type Note,
  type Turn,
} from './ChatState';

interface Chats {
  /** The displayed conversation, and others with unanswered questions. */
  readonly views: readonly ChatState[];
  readonly shown: string | null;
}

const NOTHING: Chats = { views: [], shown: null };

/**
 * Conversations that are open in the app. Answers keep arriving while the panel is closed. Cleared
 * when the session ends.
 */
export const chats = createStore<Chats>(() => NOTHING);

onSignedIn(() => () => chats.setState(NOTHING, true));

export const findChat = (key: string): ChatState | undefined =>
  chats.getState().views.find((view) => view.key === key);

export const shownChat = (): ChatState | undefined => findChat(chats.getState().shown ?? '');

/** Returns the displayed conversation once its messages have loaded, or failed to load. */
export async function awaitLoadedChat(): Promise<ChatState | undefined> {
  await waitForStore(chats, () => shownChat()?.status !== 'loading');
  return shownChat();
}

export const useShownChat = () =>
  useStore(chats, ({ views, shown }) => views.find(({ key }) => key === shown));

/**
 * Does nothing if the conversation is no longer open, for example because the user has signed out.
 */
export function changeChat(key: string, change: (view: ChatState) => Partial<ChatState>) {
  chats.setState(({ views }) => ({
    views: views.map((view) => (view.key === key ? { ...view, ...change(view) } : view)),
  }));
}

export const changeTurn = (key: string, id: string, change: Partial<Turn>) =>
  changeChat(key, ({ turns }) => ({
    turns: turns.map((turn) => (turn.id === id ? { ...turn, ...change } : turn)),
  }));

let count = 0;

/** Returns a new id that is unique, even across restarts of the app. */
export const newId = () => `${Date.now()}-${++count}`;

const EMPTY: Omit<ChatState, 'key'> = {
  sessionId: null,
  isOfAnalysis: null,
  hiddenUpTo: BEFORE_FIRST_MESSAGE,
  status: 'ready',
  messages: [],
  turns: [],
  notes: [],
  preparing: null,
};

/**
 * Returns whether the conversation has unanswered questions. Others can be loaded from the exchange
 * again.
 */
const isNeeded = ({ turns }: ChatState) => turns.some(({ state }) => state !== 'answered');

export function showNewChat(content: Partial<ChatState> = {}): ChatState {
  const view = { ...EMPTY, ...content, key: newId() };
  chats.setState(({ views }) => ({ views: [...views.filter(isNeeded), view], shown: view.key }));
  return view;
}

/** Note without the fields that `addNote` sets. */
type Unplaced<One> = One extends Note ? Omit<One, 'id' | 'writtenAt' | 'after'> : never;

export const addNote = (key: string, note: Unplaced<Note>) =>
  changeChat(key, (view) => {
    const place = { id: newId(), writtenAt: serverNowMs(), after: latestMessageId(view.messages) };
    return { notes: [...view.notes, { ...note, ...place } as Note] };
  });

export const isAssistantBusy = () =>
  chats
    .getState()
    .views.some(({ turns, preparing }) => preparing !== null || turns.some(isTurnPending));

import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { waitForStore } from '@/lib/waitForStore';
import { serverNowMs } from '@/net/http';
import { onSessionEnd } from '@/session';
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
  readonly openChats: readonly ChatState[];
  readonly displayedKey: string | null;
}

const NO_CHATS: Chats = { openChats: [], displayedKey: null };

/**
 * Conversations that are open in the app. Answers keep arriving while the panel is closed. Cleared
 * when the session ends.
 */
export const chats = createStore<Chats>(() => NO_CHATS);

onSessionEnd(() => chats.setState(NO_CHATS, true));

export const findChat = (key: string): ChatState | undefined =>
  chats.getState().openChats.find((chat) => chat.key === key);

export const displayedChat = (): ChatState | undefined =>
  findChat(chats.getState().displayedKey ?? '');

/** Returns the displayed conversation once its messages have loaded, or failed to load. */
export async function awaitLoadedChat(): Promise<ChatState | undefined> {
  await waitForStore(chats, () => displayedChat()?.status !== 'loading');
  return displayedChat();
}

export const useDisplayedChat = () =>
  useStore(chats, ({ openChats, displayedKey }) =>
    openChats.find(({ key }) => key === displayedKey),
  );

/**
 * Does nothing if the conversation is no longer open, for example because the user has signed out.
 */
export function changeChat(key: string, change: (chat: ChatState) => Partial<ChatState>) {
  chats.setState(({ openChats }) => ({
    openChats: openChats.map((chat) => (chat.key === key ? { ...chat, ...change(chat) } : chat)),
  }));
}

export const changeTurn = (key: string, id: string, change: Partial<Turn>) =>
  changeChat(key, ({ turns }) => ({
    turns: turns.map((turn) => (turn.id === id ? { ...turn, ...change } : turn)),
  }));

let idCount = 0;

/** Returns a new ID that is unique, even across restarts of the app. */
export const newId = () => `${Date.now()}-${++idCount}`;

const EMPTY_CHAT: Omit<ChatState, 'key'> = {
  sessionId: null,
  isOfAnalysis: null,
  hiddenUpTo: BEFORE_FIRST_MESSAGE,
  status: 'ready',
  messages: [],
  turns: [],
  notes: [],
  preparing: null,
};

/** Conversations without unanswered questions can be loaded from the exchange again. */
const hasUnansweredQuestion = ({ turns }: ChatState) =>
  turns.some(({ state }) => state !== 'answered');

export function showNewChat(content: Partial<ChatState> = {}): ChatState {
  const chat = { ...EMPTY_CHAT, ...content, key: newId() };
  chats.setState(({ openChats }) => ({
    openChats: [...openChats.filter(hasUnansweredQuestion), chat],
    displayedKey: chat.key,
  }));
  return chat;
}

/** Note without the fields that `addNote` sets. */
type NewNote<AnyNote> = AnyNote extends Note ? Omit<AnyNote, 'id' | 'writtenAt' | 'after'> : never;

export const addNote = (key: string, note: NewNote<Note>) =>
  changeChat(key, (chat) => {
    const addedFields = {
      id: newId(),
      writtenAt: serverNowMs(),
      after: latestMessageId(chat.messages),
    };
    return { notes: [...chat.notes, { ...note, ...addedFields } as Note] };
  });

export const isAssistantBusy = () =>
  chats
    .getState()
    .openChats.some(({ turns, preparing }) => preparing !== null || turns.some(isTurnPending));

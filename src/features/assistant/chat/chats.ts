import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { untilStore } from '@/lib/untilStore';
import { serverNowMs } from '@/net/http';
import { onSignedIn } from '@/session';
import { BEGINNING, type ChatView, isOnItsWay, latestOf, type Note, type Turn } from './ChatView';

interface Chats {
  /** The one on screen, and those in which an answer is still on its way. */
  readonly views: readonly ChatView[];
  readonly shown: string | null;
}

const NOTHING: Chats = { views: [], shown: null };

/** The user's conversations of this run. They go on while the panel is closed, and end with the session. */
export const chats = createStore<Chats>(() => NOTHING);

onSignedIn(() => () => chats.setState(NOTHING, true));

export const findChat = (key: string): ChatView | undefined =>
  chats.getState().views.find((view) => view.key === key);

export const shownChat = (): ChatView | undefined => findChat(chats.getState().shown ?? '');

/** The one on screen, once what was said before is there or can't be had. */
export async function chatIsLoaded(): Promise<ChatView | undefined> {
  await untilStore(chats, () => shownChat()?.status !== 'loading');
  return shownChat();
}

export const useShownChat = () =>
  useStore(chats, ({ views, shown }) => views.find(({ key }) => key === shown));

/** What comes for a conversation that has gone, with its user say, changes nothing. */
export function changeChat(key: string, change: (view: ChatView) => Partial<ChatView>) {
  chats.setState(({ views }) => ({
    views: views.map((view) => (view.key === key ? { ...view, ...change(view) } : view)),
  }));
}

export const changeTurn = (key: string, id: string, change: Partial<Turn>) =>
  changeChat(key, ({ turns }) => ({
    turns: turns.map((turn) => (turn.id === id ? { ...turn, ...change } : turn)),
  }));

let count = 0;

/** Unlike any other, also one that a former run has left. */
export const newId = () => `${Date.now()}-${++count}`;

const EMPTY: Omit<ChatView, 'key'> = {
  sessionId: null,
  isOfAnalysis: null,
  hiddenUpTo: BEGINNING,
  status: 'ready',
  messages: [],
  turns: [],
  notes: [],
  preparing: null,
};

/** Those at rest can be had again from the exchange. */
const isNeeded = ({ turns }: ChatView) => turns.some(({ state }) => state !== 'answered');

export function showChat(content: Partial<ChatView> = {}): ChatView {
  const view = { ...EMPTY, ...content, key: newId() };
  chats.setState(({ views }) => ({ views: [...views.filter(isNeeded), view], shown: view.key }));
  return view;
}

/** A remark before it has its place among the messages. */
type Unplaced<One> = One extends Note ? Omit<One, 'id' | 'writtenAt' | 'after'> : never;

export const addNote = (key: string, note: Unplaced<Note>) =>
  changeChat(key, (view) => {
    const place = { id: newId(), writtenAt: serverNowMs(), after: latestOf(view.messages) };
    return { notes: [...view.notes, { ...note, ...place } as Note] };
  });

export const isAssistantBusy = () =>
  chats
    .getState()
    .views.some(({ turns, preparing }) => preparing !== null || turns.some(isOnItsWay));

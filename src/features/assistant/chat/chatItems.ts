import { compareIds } from '@/lib/read';
import { l10nTranslate } from '@/texts';
import type { Analysis } from '../analyses';
import { isData, readStoredCard } from '../cards/makeCard';
import type { ResultCard } from '../cards/ResultCard';
import { readPlanItems } from '../plans/PlanItem';
import { BEGINNING, type ChatView, isOnItsWay, type Note, type Turn } from './ChatView';
import type { Message } from './Message';
import { matchTurns } from './matchTurns';

/** One entry of the list. */
export type ChatItem = { readonly key: string } & (
  | { readonly kind: 'question'; readonly text: string }
  | { readonly kind: 'answer'; readonly text: string; readonly isGrowing: boolean }
  | { readonly kind: 'thinking'; readonly work: Work }
  | { readonly kind: 'card'; readonly card: ResultCard }
  | { readonly kind: 'failure'; readonly text: string; readonly turnId: string | null }
  | { readonly kind: 'note'; readonly note: Note }
);

/** What the user waits for. */
export interface Work {
  readonly analysis: Analysis | null;
  /** It has opened an empty page of its own. */
  readonly isFresh: boolean;
  readonly isInterrupted: boolean;
}

interface Shown extends Pick<ChatView, 'sessionId'> {
  readonly isFresh: boolean;
}

/** Results are read once: while an answer comes, the list is made anew with every few words. */
const known = new WeakMap<Message, readonly ChatItem[]>();

function itemsOfMessage(message: Message, view: Shown): readonly ChatItem[] {
  const items = known.get(message) ?? makeItems(message, view);
  known.set(message, items);
  return items;
}

/** That there is no plan to offer counts as a failure, and is a result all the same. */
const saysNoPlan = ({ analysis, content }: ResultCard) =>
  analysis === 'RECOMMENDED_TRADING_PLAN_GENERATION' && readPlanItems(content).length === 0;

function makeItems(message: Message, { sessionId, isFresh }: Shown): ChatItem[] {
  const { isFromUser, isFromAgent, content, analysis, writtenAt, status } = message;
  const key = `message ${message.id}`;
  if (isFromUser) return [{ key, kind: 'question', text: content }];
  // What a tool has found is for the agent, whose answer is the result.
  if (!isFromAgent) {
    const isText = content !== '' && !isData(content);
    return isText ? [{ key, kind: 'answer', text: content, isGrowing: false }] : [];
  }
  if (status === 'writing' && (analysis || !content)) {
    return [{ key, kind: 'thinking', work: { analysis, isFresh, isInterrupted: false } }];
  }
  const source = analysis && { analysis, sessionId, writtenAt, reply: '' };
  const card = source && content && readStoredCard(content, source);
  if (card && (status === 'done' || saysNoPlan(card))) return [{ key, kind: 'card', card }];
  const text = status === 'failed' || (analysis && status === 'left') ? '' : content;
  // Each use of a tool leaves a message without a text, which says nothing to the user.
  const hasFailed = status === 'failed' || status === 'left';
  const words = status === 'failed' && !card ? content : '';
  const reason = words || l10nTranslate('ai_unavailable');
  return [
    ...(text ? [{ key, kind: 'answer', text, isGrowing: status === 'writing' } as const] : []),
    ...(hasFailed
      ? [{ key: `${key} failure`, kind: 'failure', text: reason, turnId: null } as const]
      : []),
  ];
}

function itemsOfTurn(turn: Turn, isFresh: boolean): ChatItem[] {
  const { id, question, isByItself, analysis, state, answer, card, failure } = turn;
  const isInterrupted = state === 'lost' && !analysis;
  const work = { analysis, isFresh, isInterrupted };
  const items: ChatItem[] = [];
  if (!isByItself) items.push({ key: `${id} question`, kind: 'question', text: question });
  const isGrowing = state === 'asked';
  if (answer) items.push({ key: `${id} answer`, kind: 'answer', text: answer, isGrowing });
  if (card) items.push({ key: `${id} card`, kind: 'card', card });
  if (isOnItsWay(turn) && (!answer || isInterrupted)) {
    items.push({ key: `${id} thinking`, kind: 'thinking', work });
  }
  if (failure) {
    const turnId = failure.isFinal ? null : id;
    items.push({ key: `${id} failure`, kind: 'failure', text: failure.text, turnId });
  }
  return items;
}

interface Placed {
  /** The message that it is, or that it follows; null after all of them. */
  readonly id: string | null;
  /** Among those that follow the same one. */
  readonly time: number;
  readonly items: readonly ChatItem[];
}

function byPlace(one: Placed, other: Placed): number {
  if (one.id === other.id) return one.time - other.time;
  if (one.id === null || other.id === null) return one.id === null ? 1 : -1;
  return compareIds(one.id, other.id);
}

/** All that a conversation shows, the earliest first. */
export function chatItems(view: ChatView): readonly ChatItem[] {
  const { messages, turns, notes, sessionId, hiddenUpTo, preparing } = view;
  // While its answer still comes, a turn shows itself.
  const live = new Set([...matchTurns(view).values()].flat());
  const stored = messages.filter(
    (message) => compareIds(message.id, hiddenUpTo) > 0 && !live.has(message),
  );
  const isOwnPage = hiddenUpTo !== BEGINNING;
  const first = stored.find(({ isFromUser }) => !isFromUser);
  const placed: Placed[] = [
    ...stored.map((message) => ({
      id: message.id,
      time: 0,
      items: itemsOfMessage(message, { sessionId, isFresh: isOwnPage && message === first }),
    })),
    ...turns.map((turn, place) => ({
      id: turn.after,
      time: turn.askedAt,
      items: itemsOfTurn(turn, isOwnPage && !first && place === 0),
    })),
    ...notes.map((note) => ({
      id: note.after,
      time: note.writtenAt,
      items: [{ key: note.id, kind: 'note', note } as const],
    })),
  ];
  const items = placed.sort(byPlace).flatMap(({ items }) => items);
  if (!preparing) return items;
  const isFresh = isOwnPage && items.length === 0;
  const work = { analysis: preparing, isFresh, isInterrupted: false };
  return [...items, { key: 'preparing', kind: 'thinking', work }];
}

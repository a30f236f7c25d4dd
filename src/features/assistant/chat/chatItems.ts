import { compareIds } from '@/lib/read';
import { l10nTranslate } from '@/texts';
import type { Analysis } from '../analyses';
import { isJsonText, readStoredCard } from '../cards/makeCard';
import type { ResultCard } from '../cards/ResultCard';
import { readPlanItems } from '../plans/PlanItem';
import {
  BEFORE_FIRST_MESSAGE,
  type ChatState,
  isTurnPending,
  type Note,
  type Turn,
} from './ChatState';
import type { Message } from './Message';
import { matchTurns } from './matchTurns';

export type ChatItem = { readonly key: string } & (
  | { readonly kind: 'question'; readonly text: string }
  | { readonly kind: 'answer'; readonly text: string; readonly isGrowing: boolean }
  | { readonly kind: 'thinking'; readonly work: Work }
  | { readonly kind: 'card'; readonly card: ResultCard }
  | { readonly kind: 'failure'; readonly text: string; readonly turnId: string | null }
  | { readonly kind: 'note'; readonly note: Note }
);

/** What the assistant is working on. */
export interface Work {
  readonly analysis: Analysis | null;
  /** Whether this is the first analysis on an empty chat. */
  readonly isFirstAnalysis: boolean;
  readonly isInterrupted: boolean;
}

interface MessageContext extends Pick<ChatState, 'sessionId'> {
  readonly isFirstAnalysis: boolean;
}

/** Cached, because the list is rebuilt with every few words of a streamed answer. */
const itemsByMessage = new WeakMap<Message, readonly ChatItem[]>();

function itemsOfMessage(message: Message, chat: MessageContext): readonly ChatItem[] {
  const items = itemsByMessage.get(message) ?? makeItems(message, chat);
  itemsByMessage.set(message, items);
  return items;
}

/** The exchange stores "no plan available" as a failure, although it is a valid result. */
const isEmptyPlan = ({ analysis, content }: ResultCard) =>
  analysis === 'RECOMMENDED_TRADING_PLAN_GENERATION' && readPlanItems(content).length === 0;

function makeItems(message: Message, { sessionId, isFirstAnalysis }: MessageContext): ChatItem[] {
  const { isFromUser, isFromAssistant, content, analysis, writtenAt, status } = message;
  const key = `message ${message.id}`;
  if (isFromUser) return [{ key, kind: 'question', text: content }];
  // Data from tools is meant for the assistant, which sends the result itself. Only plain text is
  // displayed.
  if (!isFromAssistant) {
    const isText = content !== '' && !isJsonText(content);
    return isText ? [{ key, kind: 'answer', text: content, isGrowing: false }] : [];
  }
  if (status === 'writing' && (analysis || !content)) {
    return [{ key, kind: 'thinking', work: { analysis, isFirstAnalysis, isInterrupted: false } }];
  }
  const source = analysis && { analysis, sessionId, writtenAt, reply: '' };
  const card = source && content && readStoredCard(content, source);
  if (card && (status === 'done' || isEmptyPlan(card))) return [{ key, kind: 'card', card }];
  const text = status === 'failed' || (analysis && status === 'abandoned') ? '' : content;
  // Each tool call leaves an empty message from the assistant. It isn't displayed, unless the
  // answer has failed.
  const hasFailed = status === 'failed' || status === 'abandoned';
  const storedReason = status === 'failed' && !card ? content : '';
  const reason = storedReason || l10nTranslate('ai_unavailable');
  return [
    ...(text ? [{ key, kind: 'answer', text, isGrowing: status === 'writing' } as const] : []),
    ...(hasFailed
      ? [{ key: `${key} failure`, kind: 'failure', text: reason, turnId: null } as const]
      : []),
  ];
}

function itemsOfTurn(turn: Turn, isFirstAnalysis: boolean): ChatItem[] {
  const { id, question, isByItself, analysis, state, answer, card, failure } = turn;
  const isInterrupted = state === 'lost' && !analysis;
  const work = { analysis, isFirstAnalysis, isInterrupted };
  const items: ChatItem[] = [];
  if (!isByItself) items.push({ key: `${id} question`, kind: 'question', text: question });
  const isGrowing = state === 'asked';
  if (answer) items.push({ key: `${id} answer`, kind: 'answer', text: answer, isGrowing });
  if (card) items.push({ key: `${id} card`, kind: 'card', card });
  if (isTurnPending(turn) && (!answer || isInterrupted)) {
    items.push({ key: `${id} thinking`, kind: 'thinking', work });
  }
  if (failure) {
    const turnId = failure.isFinal ? null : id;
    items.push({ key: `${id} failure`, kind: 'failure', text: failure.text, turnId });
  }
  return items;
}

interface PositionedItems {
  /**
   * ID of the displayed message. For other entries, the ID of the message that they follow, or null
   * if they come after all messages.
   */
  readonly id: string | null;
  /** Order among entries with the same `id`. */
  readonly time: number;
  readonly items: readonly ChatItem[];
}

function byPosition(one: PositionedItems, other: PositionedItems): number {
  if (one.id === other.id) return one.time - other.time;
  if (one.id === null || other.id === null) return one.id === null ? 1 : -1;
  return compareIds(one.id, other.id);
}

/** Returns everything that a conversation displays, in chronological order. */
export function chatItems(chat: ChatState): readonly ChatItem[] {
  const { messages, turns, notes, sessionId, hiddenUpTo, preparing } = chat;
  // Stored messages of unfinished turns aren't displayed, as the turns themselves are.
  const turnMessages = new Set([...matchTurns(chat).values()].flat());
  const stored = messages.filter(
    (message) => compareIds(message.id, hiddenUpTo) > 0 && !turnMessages.has(message),
  );
  const hidesMessages = hiddenUpTo !== BEFORE_FIRST_MESSAGE;
  const firstAnswer = stored.find(({ isFromUser }) => !isFromUser);
  const positioned: PositionedItems[] = [
    ...stored.map((message) => ({
      id: message.id,
      time: 0,
      items: itemsOfMessage(message, {
        sessionId,
        isFirstAnalysis: hidesMessages && message === firstAnswer,
      }),
    })),
    ...turns.map((turn, index) => ({
      id: turn.after,
      time: turn.askedAt,
      items: itemsOfTurn(turn, hidesMessages && !firstAnswer && index === 0),
    })),
    ...notes.map((note) => ({
      id: note.after,
      time: note.writtenAt,
      items: [{ key: note.id, kind: 'note', note } as const],
    })),
  ];
  const items = positioned.sort(byPosition).flatMap(({ items }) => items);
  if (!preparing) return items;
  const isFirstAnalysis = hidesMessages && items.length === 0;
  const work = { analysis: preparing, isFirstAnalysis, isInterrupted: false };
  return [...items, { key: 'preparing', kind: 'thinking', work }];
}

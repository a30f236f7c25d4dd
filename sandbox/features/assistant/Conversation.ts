import { randomUUID } from 'node:crypto';
import type { Exchange } from '../../Exchange';
import { defineAccountState, defineExchangeState } from '../state';
import type { Analysis } from './Adviser';

export const Role = { user: 1, assistant: 2 } as const;
export const Status = { writing: 1, done: 2, failed: 3 } as const;

export interface Message {
  readonly id: number;
  readonly role: (typeof Role)[keyof typeof Role];
  readonly analysis: Analysis | null;
  readonly time: number;
  /** Grows while the reply is written. */
  content: string;
  status: (typeof Status)[keyof typeof Status];
}

export interface Conversation {
  readonly id: number;
  readonly sessionId: string;
  /** Whether the conversation was started by an analysis. */
  readonly isOfAnalysis: boolean;
  readonly title: string;
  readonly startedAt: number;
  changedAt: number;
  readonly messages: Message[];
}

/** Oldest first. */
export const conversationsOf = defineAccountState('assistant', () => [] as Conversation[]);

const idCounterOf = defineExchangeState('assistant ids', () => ({ last: 810_000 }));

const newId = (exchange: Exchange) => ++idCounterOf(exchange).last;

export const newConversation = (
  exchange: Exchange,
  { title, isOfAnalysis }: Pick<Conversation, 'title' | 'isOfAnalysis'>,
): Conversation => ({
  id: newId(exchange),
  sessionId: randomUUID(),
  isOfAnalysis,
  title,
  startedAt: exchange.now(),
  changedAt: exchange.now(),
  messages: [],
});

export function addMessage(
  exchange: Exchange,
  conversation: Conversation,
  message: Pick<Message, 'role' | 'analysis' | 'content' | 'status'>,
): Message {
  const time = exchange.now();
  const added = { ...message, id: newId(exchange), time };
  conversation.messages.push(added);
  conversation.changedAt = time;
  return added;
}

import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';
import { defineAccountState, defineExchangeState } from '../state';

/** Values of `messageType`. The inbox has a tab for each type. */
export const MESSAGE_TYPES = { system: 1, funds: 2, news: 3 } as const;

export interface Message {
  readonly id: number;
  readonly type: number;
  /** HTML. */
  readonly content: ServerText;
  readonly time: number;
  isRead: boolean;
}

/** Messages in the user's inbox, newest first. */
export const messagesOf = defineAccountState('messages', () => ({ all: [] as readonly Message[] }));

const lastId = defineExchangeState('last message', () => ({ id: 40_000 }));

/** Adds a message to the user's inbox. */
export function addInboxMessage(
  exchange: Exchange,
  account: Account,
  kind: keyof typeof MESSAGE_TYPES,
  content: ServerText,
  { time = exchange.now(), isRead = false } = {},
) {
  const inbox = messagesOf(exchange, account);
  lastId(exchange).id += 1;
  const message = { id: lastId(exchange).id, type: MESSAGE_TYPES[kind], content, time, isRead };
  inbox.all = [message, ...inbox.all];
}

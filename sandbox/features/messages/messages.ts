import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';
import { accountState, exchangeState } from '../state';

/** The numbers of the kinds of message, as the inbox shows them in its tabs. */
export const MESSAGE_TYPES = { system: 1, funds: 2, news: 3 } as const;

export interface Message {
  readonly id: number;
  readonly type: number;
  /** HTML. */
  readonly content: ServerText;
  readonly time: number;
  isRead: boolean;
}

/** The last one comes first. */
export const messagesOf = accountState('messages', () => ({ all: [] as readonly Message[] }));

const lastId = exchangeState('last message', () => ({ id: 40_000 }));

/** Writes to a user: what has happened to the account lands in the inbox. */
export function writeTo(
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

import { integerField } from '../../http/readBody';
import { readPage } from '../../http/readPage';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { type Conversation, conversationsOf, type Message } from './Conversation';

const PAGE_SIZE = 20;

/** Returns the conversations by last change, latest first. */
export function listConversations({ exchange, account, query }: SignedInCall) {
  const all = conversationsOf(exchange, account).toSorted(
    (one, other) => other.changedAt - one.changedAt,
  );
  return readPage(query, { defaultSize: PAGE_SIZE })
    .of(all)
    .map((conversation) => ({
      conversationId: conversation.id,
      sessionId: conversation.sessionId,
      title: conversation.title,
      conversationType: conversation.isOfAnalysis ? 2 : 1,
      status: 1,
      ctime: new Date(conversation.startedAt).toISOString(),
      mtime: conversation.changedAt,
    }));
}

export function findConversation(
  { exchange, account }: SignedInCall,
  sessionId: string,
): Conversation {
  const found = conversationsOf(exchange, account).find(
    (conversation) => conversation.sessionId === sessionId || String(conversation.id) === sessionId,
  );
  if (!found) throw refusals.notFound();
  return found;
}

const messageRecord = ({ id, role, content, analysis, time, status }: Message) => ({
  id,
  role,
  content,
  ctime: time,
  ...(analysis && { featureType: analysis }),
  status,
});

/** Returns the latest messages, oldest first. */
export function listMessages(call: SignedInCall) {
  const { messages } = findConversation(call, call.params.id ?? '');
  const limit = integerField(call.query, 'limit', 50);
  const before = integerField(call.query, 'beforeMessageId', Number.MAX_SAFE_INTEGER);
  const earlier = messages.filter(({ id }) => id < before);
  const page = earlier.slice(-limit);
  return {
    messages: page.map(messageRecord),
    hasMore: earlier.length > page.length,
    minId: page[0]?.id ?? null,
    maxId: page.at(-1)?.id ?? null,
  };
}

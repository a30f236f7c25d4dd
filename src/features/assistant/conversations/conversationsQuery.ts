import { everyRecord, pagedRecordsQuery, type RecordSource } from '@/data/paging';
import { anything, integerOrNull, list, orElse, record, textOrEmpty } from '@/lib/read';
import { readTime } from '../chat/Message';

const IS_OF_ANALYSIS_BY_TYPE: Readonly<Record<number, boolean>> = { 1: false, 2: true };

export interface Conversation {
  /** Unique within the list. Conversations without an ID are left out. */
  readonly id: string;
  /** Empty if the conversation can't be opened. */
  readonly sessionId: string;
  readonly title: string;
  /**
   * Whether the conversation began with an analysis; null for types that this app version doesn't
   * know.
   */
  readonly isOfAnalysis: boolean | null;
  readonly changedAt: number | null;
}

const readFields = record({
  sessionId: textOrEmpty,
  conversationId: textOrEmpty,
  title: textOrEmpty,
  conversationType: integerOrNull,
  ctime: readTime,
  mtime: readTime,
});

function readConversation(value: unknown): Conversation {
  const { title, conversationType, conversationId, ctime, mtime, ...fields } = readFields(value);
  const sessionId = fields.sessionId.trim();
  const isOfAnalysis = IS_OF_ANALYSIS_BY_TYPE[conversationType ?? 0] ?? null;
  const id = sessionId || conversationId;
  return { id, sessionId, title, isOfAnalysis, changedAt: mtime ?? ctime };
}

export const latestFirst = (one: Conversation, other: Conversation) =>
  (other.changedAt ?? 0) - (one.changedAt ?? 0);

const source: RecordSource<Conversation> = {
  path: '/spot/api/agent/api/v1/agent/conversations',
  request: ({ page, size }) => ({ query: { page, pageSize: size } }),
  // Each page is a plain array.
  unwrap: (value) => ({ conversations: orElse(list(anything), [])(value) }),
  listField: 'conversations',
  read: readConversation,
  arrange: (all) => all.filter(({ id }) => id).sort(latestFirst),
};

/** The user's conversations for `usePagedList`, the latest first. */
export const conversationsQuery = pagedRecordsQuery({
  ...source,
  queryKey: ['assistant', 'conversations'],
  idOf: ({ id }) => id,
});

/** Returns the first match among all conversations, loading further pages as needed. */
export async function findConversation(
  matches: (conversation: Conversation) => boolean | Promise<boolean>,
): Promise<Conversation | undefined> {
  for await (const conversation of everyRecord(source)) {
    if (conversation.sessionId && (await matches(conversation))) return conversation;
  }
  return undefined;
}

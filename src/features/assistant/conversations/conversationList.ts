import { everyRecord, type RecordSource, recordPages } from '@/data/paging';
import { anything, integerOrNull, list, orElse, record, textOrEmpty } from '@/lib/read';
import { readTime } from '../chat/Message';

const OF_ANALYSIS: Readonly<Record<number, boolean>> = { 1: false, 2: true };

export interface Conversation {
  /** Tells it from the others of the list; empty for what can't be told. */
  readonly id: string;
  /** Empty for one that can't be opened. */
  readonly sessionId: string;
  readonly title: string;
  /** An analysis has begun it; null for kinds that this version of the app doesn't know. */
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
  const { title, conversationType, conversationId, ctime, mtime, ...sent } = readFields(value);
  const sessionId = sent.sessionId.trim();
  const isOfAnalysis = OF_ANALYSIS[conversationType ?? 0] ?? null;
  const id = sessionId || conversationId;
  return { id, sessionId, title, isOfAnalysis, changedAt: mtime ?? ctime };
}

export const byTime = (one: Conversation, other: Conversation) =>
  (other.changedAt ?? 0) - (one.changedAt ?? 0);

const source: RecordSource<Conversation> = {
  path: '/spot/api/agent/api/v1/agent/conversations',
  ask: ({ page, size }) => ({ query: { page, pageSize: size } }),
  // The pages are bare lists.
  unfold: (value) => ({ conversations: orElse(list(anything), [])(value) }),
  list: 'conversations',
  read: readConversation,
  arrange: (all) => all.filter(({ id }) => id).sort(byTime),
};

/** The latest first, for `usePagedList`. */
export const conversationList = recordPages({
  ...source,
  queryKey: ['assistant', 'conversations'],
  idOf: ({ id }) => id,
});

/** However far back it lies; undefined where there is none. */
export async function findConversation(
  isWanted: (one: Conversation) => boolean | Promise<boolean>,
): Promise<Conversation | undefined> {
  for await (const one of everyRecord(source)) {
    if (one.sessionId && (await isWanted(one))) return one;
  }
  return undefined;
}

import { parseDateTime } from '@/lib/dates';
import {
  integerOrNull,
  lenientList,
  oneOf,
  optionalRecord,
  orElse,
  type Reader,
  record,
  textOrEmpty,
} from '@/lib/read';
import { ANALYSIS_KINDS, type Analysis } from '../analyses';

const AGENT = 2;
/** The system, and the tools that the agent has used. Everybody else is the user. */
const OTHERS: readonly (number | null)[] = [AGENT, 3, 4];
const BEING_WRITTEN = 1;
const FAILED = 3;

/** `left` was being written, and nothing more has come for long. */
export type MessageStatus = 'writing' | 'done' | 'failed' | 'left';

/** As the exchange keeps it. */
export interface Message {
  /** They count up. */
  readonly id: string;
  readonly isFromUser: boolean;
  /** What the system and the tools write in between answers nothing. */
  readonly isFromAgent: boolean;
  readonly content: string;
  readonly analysis: Analysis | null;
  /** In milliseconds; null where that isn't known. */
  readonly writtenAt: number | null;
  readonly status: MessageStatus;
}

const HAS_ZONE = /(?:Z|[+-]\d{2}:?\d{2})$/i;

/** The assistant tells times as texts in UTC, and in seconds, milliseconds or microseconds. */
export const readTime: Reader<number | null> = (value) => {
  const text = textOrEmpty(value).trim();
  if (!/^\d+$/.test(text)) {
    return parseDateTime(text.includes(':') && !HAS_ZONE.test(text) ? `${text}Z` : text) || null;
  }
  const time = Number(text);
  return time < 1e11 ? time * 1000 : time <= 1e14 ? time : Math.trunc(time / 1000);
};

export const readAnalysis: Reader<Analysis | null> = orElse(oneOf(...ANALYSIS_KINDS), null);

const readFields = record({
  id: textOrEmpty,
  role: integerOrNull,
  content: textOrEmpty,
  featureType: readAnalysis,
  ctime: readTime,
  status: integerOrNull,
});

type Sent = ReturnType<typeof readFields>;

/** Only the last message can still be written; without a text it is an answer that hasn't come. */
function statusOf({ role, status, content }: Sent, isLast: boolean): MessageStatus {
  if (role !== AGENT) return 'done';
  if (status === FAILED) return 'failed';
  if (!isLast) return 'done';
  if (status === BEING_WRITTEN) return 'writing';
  return content ? 'done' : 'left';
}

const readList = lenientList(readFields);

const readAll: Reader<readonly Message[]> = (value) => {
  const all = readList(value);
  const ids = new Set(all.flatMap(({ id }) => (/^\d+$/.test(id) ? id : [])));
  // Where a single one has none that counts up and is its own, all go by their places.
  const hasIds = ids.size === all.length;
  return all.map((sent, place) => ({
    id: hasIds ? sent.id : String(place + 1),
    isFromUser: !OTHERS.includes(sent.role),
    isFromAgent: sent.role === AGENT,
    content: sent.content,
    analysis: sent.featureType,
    writtenAt: sent.ctime,
    status: statusOf(sent, place === all.length - 1),
  }));
};

export const readMessages = optionalRecord<{ readonly messages: readonly Message[] }>({
  messages: readAll,
});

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

const ASSISTANT = 2;
/**
 * Roles of the assistant, of the system, and of the tools that the assistant uses. All other roles
 * mean the user.
 */
const NON_USER_ROLES: readonly (number | null)[] = [ASSISTANT, 3, 4];
const BEING_WRITTEN = 1;
const FAILED = 3;

/** `abandoned`: the assistant has stopped writing without finishing the answer. */
export type MessageStatus = 'writing' | 'done' | 'failed' | 'abandoned';

/** Message as stored by the exchange. */
export interface Message {
  /** Later messages have higher IDs. */
  readonly id: string;
  readonly isFromUser: boolean;
  /** False for messages from the system and from tools, which aren't answers. */
  readonly isFromAssistant: boolean;
  readonly content: string;
  readonly analysis: Analysis | null;
  /** In milliseconds; null if unknown. */
  readonly writtenAt: number | null;
  readonly status: MessageStatus;
}

const HAS_ZONE = /(?:Z|[+-]\d{2}:?\d{2})$/i;

/**
 * Parses a time as the assistant's endpoints send it: as text, in UTC unless it has a time zone, or
 * as a number of seconds, milliseconds or microseconds.
 */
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

type MessageFields = ReturnType<typeof readFields>;

/** Only the last message can still be in progress. If it is empty, its answer never arrived. */
function statusOf({ role, status, content }: MessageFields, isLast: boolean): MessageStatus {
  if (role !== ASSISTANT) return 'done';
  if (status === FAILED) return 'failed';
  if (!isLast) return 'done';
  if (status === BEING_WRITTEN) return 'writing';
  return content ? 'done' : 'abandoned';
}

const readList = lenientList(readFields);

const readMessageList: Reader<readonly Message[]> = (value) => {
  const all = readList(value);
  const ids = new Set(all.flatMap(({ id }) => (/^\d+$/.test(id) ? id : [])));
  // If any message lacks a unique numeric ID, the positions in the list serve as IDs for all of
  // them.
  const hasIds = ids.size === all.length;
  return all.map((fields, index) => ({
    id: hasIds ? fields.id : String(index + 1),
    isFromUser: !NON_USER_ROLES.includes(fields.role),
    isFromAssistant: fields.role === ASSISTANT,
    content: fields.content,
    analysis: fields.featureType,
    writtenAt: fields.ctime,
    status: statusOf(fields, index === all.length - 1),
  }));
};

export const readMessages = optionalRecord<{ readonly messages: readonly Message[] }>({
  messages: readMessageList,
});

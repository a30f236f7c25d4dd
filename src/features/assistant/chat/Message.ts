import { parseDateTime } from '@/lib/dates';
import {
  integerOrNull,
  lenientList,
  oneOf,
  optional,
  orElse,
  type Reader,
  record,
  textOrEmpty,
} from '@/lib/read';
import { ANALYSIS_KINDS, type Analysis } from '../analyses';

const USER = 1;
const OTHERS: readonly (number | null)[] = [2, 3, 4];
const STATUSES: Readonly<Record<number, MessageStatus>> = { 1: 'writing', 3: 'failed' };

/** `left` was being written, and nothing more has come for long. */
export type MessageStatus = 'writing' | 'done' | 'failed' | 'left';

/** As the exchange keeps it. */
export interface Message {
  readonly id: number;
  readonly isFromUser: boolean;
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
  id: integerOrNull,
  role: integerOrNull,
  content: textOrEmpty,
  featureType: readAnalysis,
  ctime: readTime,
  status: integerOrNull,
});

const readMessage: Reader<Message> = (value) => {
  const { id, role, content, featureType, ctime, status } = readFields(value);
  return {
    id: id ?? 0,
    isFromUser: role === USER || !OTHERS.includes(role),
    content,
    analysis: featureType,
    writtenAt: ctime,
    status: STATUSES[status ?? 0] ?? 'done',
  };
};

export const readMessages = record({ messages: optional(lenientList(readMessage), []) });

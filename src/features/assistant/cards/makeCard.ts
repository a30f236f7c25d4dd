import { isRecord, parseJson } from '@/lib/read';
import { log } from '@/platform/log';
import type { Analysis } from '../analyses';
import type { ResultCard } from './ResultCard';

/** Members in the order of their names, so that the same content always has the same text. */
function canonical(value: unknown): string {
  if (Array.isArray(value)) return JSON.stringify(value.map(canonical));
  if (!isRecord(value)) return JSON.stringify(value);
  const names = Object.keys(value).sort();
  return JSON.stringify(Object.fromEntries(names.map((name) => [name, canonical(value[name])])));
}

/** FNV-1a, 32 bits. */
function digest(text: string): string {
  let hash = 2166136261;
  for (let index = 0; index < text.length; index++) {
    hash = Math.imul(hash ^ text.charCodeAt(index), 16777619) >>> 0;
  }
  return hash.toString(16).padStart(8, '0');
}

export const cardKey = (sessionId: string | null, analysis: Analysis, content: unknown) =>
  `session:${sessionId || 'unknown-session'}:feature:${analysis}:payload:${digest(canonical(content))}`;

type CardSource = Pick<ResultCard, 'analysis' | 'sessionId' | 'writtenAt' | 'reply'>;

/** Those that may come as a bare list, and what it is a list of. */
const LISTS: Partial<Record<Analysis, string>> = {
  REBALANCING_ALGORITHM: 'positions',
  RECOMMENDED_TRADING_PLAN_GENERATION: 'items',
};

/** The card of a result; null for what is none. */
export function makeCard(result: unknown, source: CardSource): ResultCard | null {
  const { analysis, sessionId } = source;
  const listName = LISTS[analysis];
  const content = listName && Array.isArray(result) ? { [listName]: result } : result;
  if (!isRecord(content)) return null;
  return { ...source, content, key: cardKey(sessionId, analysis, content) };
}

/**
 * Stored results stand between the marks of a code block, as a rule. It ends at the last one: those in
 * between belong to the result's own texts.
 */
function withoutFence(text: string): string {
  const [mark = ''] = /```[^\n]*\n/.exec(text) ?? [];
  const code = text.slice(text.indexOf(mark) + mark.length);
  const end = mark ? code.lastIndexOf('```') : -1;
  return end < 0 ? code : code.slice(0, end);
}

function parseStored(text: string): unknown {
  try {
    return parseJson(text);
  } catch {
    return parseJson(withoutFence(text));
  }
}

export function readStoredCard(text: string, source: CardSource): ResultCard | null {
  try {
    return makeCard(parseStored(text), source);
  } catch {
    log.warning(`A stored result can't be read: ${source.analysis}`);
    return null;
  }
}

/** What is no more than data says nothing to a reader. */
export function isData(text: string): boolean {
  if (!/^\s*(?:```|[[{])/.test(text)) return false;
  try {
    return typeof parseStored(text) === 'object';
  } catch {
    return false;
  }
}

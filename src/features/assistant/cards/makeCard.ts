import { isRecord, parseJson } from '@/lib/read';
import { log } from '@/platform/log';
import type { Analysis } from '../analyses';
import type { ResultCard } from './ResultCard';

/** Serializes a value with sorted keys, so that equal content always gives the same text. */
function toCanonicalJson(value: unknown): string {
  if (Array.isArray(value)) return JSON.stringify(value.map(toCanonicalJson));
  if (!isRecord(value)) return JSON.stringify(value);
  const names = Object.keys(value).sort();
  return JSON.stringify(
    Object.fromEntries(names.map((name) => [name, toCanonicalJson(value[name])])),
  );
}

/** 32-bit FNV-1a hash. */
function hashText(text: string): string {
  let hash = 2166136261;
  for (let index = 0; index < text.length; index++) {
    hash = Math.imul(hash ^ text.charCodeAt(index), 16777619) >>> 0;
  }
  return hash.toString(16).padStart(8, '0');
}

export const cardKey = (sessionId: string | null, analysis: Analysis, content: unknown) =>
  `session:${sessionId || 'unknown-session'}:feature:${analysis}:payload:${hashText(toCanonicalJson(content))}`;

type CardSource = Pick<ResultCard, 'analysis' | 'sessionId' | 'writtenAt' | 'reply'>;

/**
 * Results that the exchange may send as a plain array, and the field in which that array belongs.
 */
const LIST_FIELDS: Partial<Record<Analysis, string>> = {
  REBALANCING_ALGORITHM: 'positions',
  RECOMMENDED_TRADING_PLAN_GENERATION: 'items',
};

/** Returns null if `result` is neither an object nor one of the arrays in `LIST_FIELDS`. */
export function makeCard(result: unknown, source: CardSource): ResultCard | null {
  const { analysis, sessionId } = source;
  const listName = LIST_FIELDS[analysis];
  const content = listName && Array.isArray(result) ? { [listName]: result } : result;
  if (!isRecord(content)) return null;
  return { ...source, content, key: cardKey(sessionId, analysis, content) };
}

/**
 * Removes the code fences (```) that usually surround stored results. The last fence in the text is
 * the closing one: texts within a result may contain code blocks, too.
 */
function withoutFence(text: string): string {
  const [fence = ''] = /```[^\n]*\n/.exec(text) ?? [];
  const code = text.slice(text.indexOf(fence) + fence.length);
  const end = fence ? code.lastIndexOf('```') : -1;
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
    log.warning(`Reading the stored result of an analysis failed: ${source.analysis}`);
    return null;
  }
}

/** Returns whether a text is only JSON, which means nothing to the user. */
export function isJsonText(text: string): boolean {
  if (!/^\s*(?:```|[[{])/.test(text)) return false;
  try {
    return typeof parseStored(text) === 'object';
  } catch {
    return false;
  }
}

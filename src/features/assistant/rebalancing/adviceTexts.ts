/*
 * Looks up one symbol's entry in a list of the response and returns a reader for its texts along
 * with its metrics.
 */
import { isRecord, textOrEmpty } from '@/lib/read';
import type { JsonObject } from './joinSteps';

type ListName = 'add_items' | 'leverage_items' | 'reduce_items';

/** Returns the exchange's additional texts for a symbol. They are only displayed, never sent. */
export function adviceTextsFor(response: JsonObject, list: ListName, symbol: string) {
  const rows = response[list];
  // Takes the first match. Only the item's symbol is put in upper case, so `symbol` must already
  // be.
  const row = Array.isArray(rows)
    ? rows.filter(isRecord).find((item) => textOrEmpty(item.symbol).toUpperCase() === symbol)
    : undefined;
  // Null for a missing row or an empty text, so callers can fall back with `??`.
  const text = (name: string) => textOrEmpty(row?.[name]) || null;
  const metrics = Array.isArray(row?.metrics)
    ? row.metrics
        .filter(isRecord)
        .map(({ label, value }) => ({ label: textOrEmpty(label), value: textOrEmpty(value) }))
    : [];
  return { text, metrics };
}

import { useState } from 'react';
import type { TargetKind } from '@/data/futures/orders';
import type { TargetEntry, TypedTargets } from './TargetEntry';

type Entries = Readonly<Record<TargetKind, TargetEntry>>;

export const TARGET_KINDS = ['takeProfit', 'stopLoss'] as const;

const changesOf = (before: TargetEntry, next: TargetEntry): Partial<TargetEntry> =>
  Object.fromEntries(
    Object.entries(next).filter(([name, value]) => value !== before[name as keyof TargetEntry]),
  );

/**
 * State of a form for take profit and stop loss, which starts with the existing targets. Fields
 * that the user hasn't edited follow the exchange, even if another device changes them, and aren't
 * sent. `typed` is earlier input to start with.
 */
export function useTargetEntries(present: Entries, typed: TypedTargets = {}) {
  const [edits, setEdits] = useState<Readonly<Record<TargetKind, Partial<TargetEntry>>>>({
    takeProfit: {},
    stopLoss: {},
    ...typed,
  });
  const entries: Entries = {
    takeProfit: { ...present.takeProfit, ...edits.takeProfit },
    stopLoss: { ...present.stopLoss, ...edits.stopLoss },
  };
  const change = (kind: TargetKind, next: TargetEntry) =>
    setEdits((now) => ({ ...now, [kind]: { ...now[kind], ...changesOf(entries[kind], next) } }));

  const filled = TARGET_KINDS.filter((kind) => entries[kind].triggerPrice !== '');
  const isChanged = (kind: TargetKind) =>
    entries[kind].triggerPrice !== present[kind].triggerPrice ||
    entries[kind].basis !== present[kind].basis;
  return {
    /** Existing targets with the user's edits. */
    entries,
    change,
    filled,
    /** Targets to set. */
    changed: filled.filter(isChanged),
    /** Existing targets to remove. */
    emptied: TARGET_KINDS.filter(
      (kind) => present[kind].triggerPrice !== '' && !filled.includes(kind),
    ),
  };
}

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
 * The targets that are there begin in the fields. What the user doesn't touch stays what the exchange
 * has, also when another device changes it meanwhile, and isn't sent. `typed` is what he has entered before.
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
    /** What the exchange has, with what the user has changed. */
    entries,
    change,
    filled,
    /** What has to be set. */
    changed: filled.filter(isChanged),
    /** What was there and has to go. */
    emptied: TARGET_KINDS.filter(
      (kind) => present[kind].triggerPrice !== '' && !filled.includes(kind),
    ),
  };
}

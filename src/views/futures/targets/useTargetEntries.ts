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
 * sent. `typedTargets` is what the user typed before the form was opened.
 */
export function useTargetEntries(existing: Entries, typedTargets: TypedTargets = {}) {
  const [edits, setEdits] = useState<Readonly<Record<TargetKind, Partial<TargetEntry>>>>({
    takeProfit: {},
    stopLoss: {},
    ...typedTargets,
  });
  const entries: Entries = {
    takeProfit: { ...existing.takeProfit, ...edits.takeProfit },
    stopLoss: { ...existing.stopLoss, ...edits.stopLoss },
  };
  const change = (kind: TargetKind, next: TargetEntry) =>
    setEdits((current) => ({
      ...current,
      [kind]: { ...current[kind], ...changesOf(entries[kind], next) },
    }));

  const enteredKinds = TARGET_KINDS.filter((kind) => entries[kind].triggerPrice !== '');
  const isChanged = (kind: TargetKind) =>
    entries[kind].triggerPrice !== existing[kind].triggerPrice ||
    entries[kind].basis !== existing[kind].basis;
  return {
    /** Existing targets with the user's edits. */
    entries,
    change,
    /** Targets with a trigger price. */
    enteredKinds,
    /** Entered targets that differ from the existing ones. */
    changedKinds: enteredKinds.filter(isChanged),
    /** Existing targets whose trigger price the user has deleted. */
    emptiedKinds: TARGET_KINDS.filter(
      (kind) => existing[kind].triggerPrice !== '' && !enteredKinds.includes(kind),
    ),
  };
}

import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { onSessionEnd } from '@/session';

/**
 * IDs of expanded positions. Kept outside React, so that a position stays expanded in all lists,
 * even after it was scrolled out of view.
 */
const expanded = createStore<ReadonlySet<string>>(() => new Set());

onSessionEnd(() => expanded.setState(new Set(), true));

export const useIsExpanded = (id: string) => useStore(expanded, (ids) => ids.has(id));

export function toggleExpanded(id: string) {
  const next = new Set(expanded.getState());
  if (!next.delete(id)) next.add(id);
  expanded.setState(next, true);
}

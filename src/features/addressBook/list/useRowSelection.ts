import { useState } from 'react';

/** Keeps the selected rows while a list is being edited. Rows that no longer exist don't count. */
export function useRowSelection(ids: readonly string[]) {
  const [isEditing, setEditing] = useState(false);
  const [ticked, setTicked] = useState<ReadonlySet<string>>(new Set());
  const marked = ids.filter((id) => ticked.has(id));
  return {
    isEditing: isEditing && ids.length > 0,
    marked,
    hasAll: ids.length > 0 && marked.length === ids.length,
    has: (id: string) => ticked.has(id),
    toggle(id: string) {
      const next = new Set(ticked);
      if (!next.delete(id)) next.add(id);
      setTicked(next);
    },
    /** Deselects rows that have been deleted. Rows selected meanwhile stay selected. */
    untick: (done: readonly string[]) =>
      setTicked((now) => new Set([...now].filter((id) => !done.includes(id)))),
    markAll: (all: boolean) => setTicked(new Set(all ? ids : [])),
    edit(next: boolean) {
      setEditing(next);
      setTicked(new Set());
    },
  };
}

export type RowSelection = ReturnType<typeof useRowSelection>;

import { useState } from 'react';

/** Which rows of a list are ticked while it is being edited. Those that are gone don't count. */
export function useMarks(ids: readonly string[]) {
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
    /** They have been dealt with; what has been ticked since stays. */
    untick: (done: readonly string[]) =>
      setTicked((now) => new Set([...now].filter((id) => !done.includes(id)))),
    markAll: (all: boolean) => setTicked(new Set(all ? ids : [])),
    edit(next: boolean) {
      setEditing(next);
      setTicked(new Set());
    },
  };
}

export type Marks = ReturnType<typeof useMarks>;

import { useState } from 'react';

/** Keeps the selected rows while a list is being edited. Rows that no longer exist don't count. */
export function useRowSelection(ids: readonly string[]) {
  const [isEditing, setIsEditing] = useState(false);
  const [lastSelected, setLastSelected] = useState<ReadonlySet<string>>(new Set());
  const selectedIds = ids.filter((id) => lastSelected.has(id));
  return {
    isEditing: isEditing && ids.length > 0,
    selectedIds,
    areAllSelected: ids.length > 0 && selectedIds.length === ids.length,
    isSelected: (id: string) => lastSelected.has(id),
    toggle(id: string) {
      const next = new Set(lastSelected);
      if (!next.delete(id)) next.add(id);
      setLastSelected(next);
    },
    /** Deselects rows that have been deleted. Rows selected meanwhile stay selected. */
    deselect: (deletedIds: readonly string[]) =>
      setLastSelected(
        (selected) => new Set([...selected].filter((id) => !deletedIds.includes(id))),
      ),
    setAllSelected: (all: boolean) => setLastSelected(new Set(all ? ids : [])),
    setEditing(next: boolean) {
      setIsEditing(next);
      setLastSelected(new Set());
    },
  };
}

export type RowSelection = ReturnType<typeof useRowSelection>;

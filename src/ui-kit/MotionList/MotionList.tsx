import {
  closestCenter,
  DndContext,
  type DragEndEvent,
  KeyboardSensor,
  MouseSensor,
  TouchSensor,
  useSensor,
  useSensors,
} from '@dnd-kit/core';
import {
  rectSortingStrategy,
  SortableContext,
  sortableKeyboardCoordinates,
} from '@dnd-kit/sortable';
import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { vibrate } from '@/platform/haptics';
import { useText } from '@/texts';
import type { Grip } from './DragHandle';
import { RowMotion } from './RowMotion';
import { SortableRow } from './SortableRow';
import { useItemsWithRemoved } from './useItemsWithRemoved';

interface MotionListProps<Item> {
  items: readonly Item[];
  idOf: (item: Item) => string | number;
  renderItem: (item: Item, index: number) => ReactNode;
  /**
   * Called when the user has moved an item. `to` is its new index in the list without it. If
   * omitted, items can't be moved.
   */
  onMove?: (from: number, to: number) => void;
  grip?: Grip;
  /**
   * Returns whether an item can't be moved. Such items are at the end of the list; an item dropped
   * on or below them is placed before them.
   */
  isLocked?: (item: Item) => boolean;
  /** Layout of the items, such as `grid grid-cols-4 gap-3`. A list needs none. */
  className?: string;
}

/**
 * Short list or grid that animates its changes: items fade in and out, and the others move to their
 * new places. For long lists, use `VirtualList` with `animatesMoves`.
 */
export function MotionList<Item>({
  items,
  idOf,
  renderItem,
  onMove,
  grip = 'hold',
  isLocked = () => false,
  className,
}: MotionListProps<Item>) {
  const t = useText();
  const list = useRef<HTMLUListElement>(null);
  const [motion] = useState(() => new RowMotion());
  const { entries, forgetRemoved } = useItemsWithRemoved(items, idOf);
  useLayoutEffect(() => {
    if (list.current) motion.update(list.current, forgetRemoved);
  });

  const touchConstraint = grip === 'hold' ? { delay: 300, tolerance: 8 } : { distance: 4 };
  const sensors = useSensors(
    useSensor(TouchSensor, { activationConstraint: touchConstraint }),
    useSensor(MouseSensor, { activationConstraint: { distance: 4 } }),
    useSensor(KeyboardSensor, { coordinateGetter: sortableKeyboardCoordinates }),
  );
  const ids = items.map(idOf);
  const movable = items.filter((item) => !isLocked(item)).map(idOf);
  const dropIndexOf = (id: string | number) => Math.min(ids.indexOf(id), movable.length - 1);
  const moveItem = ({ active, over }: DragEndEvent) => {
    const from = ids.indexOf(active.id);
    const to = over ? dropIndexOf(over.id) : from;
    if (from < 0 || to < 0 || from === to) return;
    motion.wasDragged = true;
    onMove?.(from, to);
  };
  const positionText = (id: string | number | undefined) =>
    id === undefined ? undefined : `${dropIndexOf(id) + 1} / ${movable.length}`;
  const announcePosition = ({ active, over }: DragEndEvent) => positionText((over ?? active).id);

  return (
    <DndContext
      sensors={sensors}
      collisionDetection={closestCenter}
      onDragStart={() => void vibrate(10)}
      onDragEnd={moveItem}
      accessibility={{
        screenReaderInstructions: { draggable: t('kit_moveHelp') },
        announcements: {
          onDragStart: ({ active }) => positionText(active.id),
          onDragOver: announcePosition,
          onDragEnd: announcePosition,
          onDragCancel: ({ active }) => positionText(active.id),
        },
      }}
    >
      <SortableContext items={movable} strategy={rectSortingStrategy} disabled={!onMove}>
        <ul ref={list} className={`relative ${className ?? ''}`}>
          {entries.map(({ id, item, isLeaving }) => (
            <SortableRow
              key={id}
              id={id}
              isLeaving={isLeaving}
              isLocked={!onMove || isLocked(item)}
              grip={grip}
            >
              {renderItem(item, ids.indexOf(id))}
            </SortableRow>
          ))}
        </ul>
      </SortableContext>
    </DndContext>
  );
}

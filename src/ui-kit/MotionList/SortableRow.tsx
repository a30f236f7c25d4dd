/*
 * Connects one row of the list to dnd-kit and marks it for `RowMotion`, which finds rows by
 * `data-id` and fades out inert ones.
 */
import { useSortable } from '@dnd-kit/sortable';
import type { ReactNode } from 'react';
import { type Grip, GripContext } from './DragHandle';

interface SortableRowProps {
  id: string | number;
  isLeaving: boolean;
  isLocked: boolean;
  grip: Grip;
  children: ReactNode;
}

export function SortableRow({ id, isLeaving, isLocked, grip, children }: SortableRowProps) {
  const isFixed = isLeaving || isLocked;
  // A locked row still accepts drops, which `MotionList` places before it; a leaving one doesn't.
  const sortable = useSortable({ id, disabled: { draggable: isFixed, droppable: isLeaving } });
  const { transform, transition, isDragging, listeners, attributes } = sortable;
  const handleProps = isFixed ? {} : { ...listeners, ...attributes };
  // `role` must come last to replace the button role in dnd-kit's attributes. With a handle, the
  // row gets no listeners, and the context passes them on.
  const rowProps = grip === 'handle' ? {} : { ...handleProps, role: 'listitem' };
  return (
    <li
      ref={sortable.setNodeRef}
      data-id={id}
      inert={isLeaving}
      {...rowProps}
      className={`${isDragging ? 'relative z-1 rounded-lg bg-highlight shadow-lg' : ''} ${grip === 'press' && !isFixed ? 'touch-none' : ''}`}
      style={{
        transform: transform ? `translate3d(${transform.x}px, ${transform.y}px, 0)` : undefined,
        transition,
      }}
    >
      <GripContext value={handleProps}>{children}</GripContext>
    </li>
  );
}

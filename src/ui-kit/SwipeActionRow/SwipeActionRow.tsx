import type { LucideIcon } from 'lucide-react';
import { type MouseEvent, type PointerEvent, type ReactNode, useLayoutEffect, useRef } from 'react';
import { Icon } from '../Icon';
import { PressableSurface } from '../PressableSurface/PressableSurface';
import { moveRow, RowDrag } from './RowDrag';

const ACTION_WIDTH = 64;

interface SwipeActionRowProps {
  /** Controlled by the list, so that only one row is open at a time. */
  open: boolean;
  onOpenChange: (open: boolean) => void;
  icon: LucideIcon;
  /** Name of the action, such as "Delete". */
  label: string;
  onAction: () => void;
  children: ReactNode;
}

/** Row that the user swipes sideways to reveal an action. */
export function SwipeActionRow(props: SwipeActionRowProps) {
  const { open, onOpenChange, icon, label, onAction, children } = props;
  const row = useRef<HTMLDivElement>(null);
  const drag = useRef<RowDrag>(null);
  const wasDragged = useRef(false);
  useLayoutEffect(() => {
    if (row.current) moveRow(row.current, open ? ACTION_WIDTH : 0);
  }, [open]);

  const begin = ({ currentTarget, nativeEvent, isPrimary }: PointerEvent<HTMLElement>) => {
    drag.current = isPrimary ? new RowDrag(currentTarget, nativeEvent, ACTION_WIDTH, open) : null;
  };
  const end = ({ nativeEvent }: PointerEvent) => {
    const endedDrag = drag.current;
    drag.current = null;
    wasDragged.current = endedDrag?.isDragging ?? false;
    if (!endedDrag?.isDragging) return;
    const opens = endedDrag.release(nativeEvent);
    if (opens !== open) onOpenChange(opens);
  };
  // Keeps two clicks away from the row's content: the one at the end of a drag, and the one that
  // closes the row.
  const filterClick = (event: MouseEvent) => {
    // `detail` is 0 for keyboards and screen readers. Their clicks never end a drag.
    const endsDrag = wasDragged.current && event.detail > 0;
    wasDragged.current = false;
    if (!endsDrag && !open) return;
    event.stopPropagation();
    event.preventDefault();
    if (!endsDrag) onOpenChange(false);
  };
  const act = () => {
    onOpenChange(false);
    onAction();
  };

  return (
    <div className="relative overflow-hidden">
      <PressableSurface
        aria-label={label}
        onClick={act}
        // Reveals the action for users of a keyboard or screen reader, who can't swipe.
        onFocus={() => onOpenChange(true)}
        style={{ width: ACTION_WIDTH }}
        className="absolute inset-y-0 end-0 flex items-center -outline-offset-2 justify-center text-danger"
      >
        <Icon icon={icon} />
      </PressableSurface>
      <div
        ref={row}
        onPointerDown={begin}
        onPointerMove={({ nativeEvent }) => drag.current?.follow(nativeEvent)}
        onPointerUp={end}
        onPointerCancel={end}
        onClickCapture={filterClick}
        className="relative touch-pan-y bg-page transition-transform duration-200 ease-out"
      >
        {children}
      </div>
    </div>
  );
}

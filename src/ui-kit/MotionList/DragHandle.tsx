import { GripVertical } from 'lucide-react';
import { createContext, type HTMLAttributes, use } from 'react';
import { useText } from '@/texts';
import { Icon } from '../Icon';

/**
 * Handle for moving a row of a `MotionList` with `grip="handle"`. `name` identifies the row for
 * screen readers.
 */
export function DragHandle({ name }: { name: string }) {
  const t = useText();
  return (
    <span
      {...use(GripContext)}
      className="flex size-11 cursor-grab touch-none items-center justify-center rounded-lg text-tertiary"
    >
      <span className="sr-only">{t('kit_move', { name })}</span>
      <Icon icon={GripVertical} size={16} />
    </span>
  );
}

/**
 * How a row is grabbed: anywhere on it (`press`), with a long press anywhere on it (`hold`), or by
 * its handle.
 */
export type Grip = 'press' | 'hold' | 'handle';

/** Props that make an element the handle of the row around it. */
export const GripContext = createContext<HTMLAttributes<HTMLElement>>({});

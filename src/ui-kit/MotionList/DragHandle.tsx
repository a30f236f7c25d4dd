import { GripVertical } from 'lucide-react';
import { createContext, type HTMLAttributes, use } from 'react';
import { useText } from '@/texts';
import { Icon } from '../Icon';

/** Where a row of a `MotionList` with `grip="handle"` is taken. `name` tells which row it is. */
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

/** Where a row is taken to be moved: anywhere at once, anywhere by a finger that stays, or at its handle. */
export type Grip = 'press' | 'hold' | 'handle';

/** What makes an element the handle of the row around it. */
export const GripContext = createContext<HTMLAttributes<HTMLElement>>({});

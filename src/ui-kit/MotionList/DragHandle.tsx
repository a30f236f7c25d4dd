import { GripVertical } from 'lucide-react';
import { use } from 'react';
import { useText } from '@/texts';
import { Icon } from '../Icon';
import { GripContext } from './GripContext';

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

import { GripVertical } from 'lucide-react';
import { use } from 'react';
import { Icon } from '../Icon';
import { GripContext } from './GripContext';

/** Where a row of a `MotionList` with `grip="handle"` is taken. */
export const DragHandle = () => (
  <span
    {...use(GripContext)}
    className="flex size-11 cursor-grab touch-none items-center justify-center rounded-lg text-tertiary"
  >
    <Icon icon={GripVertical} size={16} />
  </span>
);

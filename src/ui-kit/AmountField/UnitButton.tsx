import { ChevronDown } from 'lucide-react';
import type { ComponentProps } from 'react';
import { Icon } from '../Icon';
import { PressableSurface } from '../PressableSurface/PressableSurface';

interface UnitButtonProps extends ComponentProps<typeof PressableSurface> {
  unit: string;
}

/** The unit in an amount field; with `onClick` there is another one to choose. */
export function UnitButton({ unit, ...props }: UnitButtonProps) {
  if (!props.onClick) return <span className="shrink-0 text-12 text-secondary">{unit}</span>;
  return (
    <PressableSurface
      {...props}
      className="touch-target flex shrink-0 items-center gap-0.5 rounded-md text-12 text-secondary"
    >
      {unit}
      <Icon icon={ChevronDown} size={12} />
    </PressableSurface>
  );
}

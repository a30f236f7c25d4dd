import type { LucideIcon } from 'lucide-react';
import type { ComponentProps } from 'react';
import { Icon } from '../Icon';
import { PressableSurface } from '../PressableSurface/PressableSurface';

const SIZES = {
  large: { box: 'size-10', icon: 24 },
  medium: { box: 'size-8', icon: 20 },
  small: { box: 'size-6', icon: 16 },
};

interface IconButtonProps extends ComponentProps<'button'> {
  icon: LucideIcon;
  /** What it does, for those who can't see the icon. */
  label: string;
  size?: keyof typeof SIZES;
  /** On a round ground of its own. */
  filled?: boolean;
}

/** However small it is drawn, a thumb finds 44 pixels. Without `onClick` it is disabled. */
export function IconButton({
  icon,
  label,
  size = 'medium',
  filled = false,
  className = '',
  ...props
}: IconButtonProps) {
  const { box, icon: iconSize } = SIZES[size];
  return (
    <PressableSurface
      aria-label={label}
      disabled={!props.onClick}
      {...props}
      className={`touch-target inline-flex shrink-0 items-center justify-center rounded-full disabled:text-hint ${box} ${filled ? 'bg-fill' : ''} ${className}`}
    >
      <Icon icon={icon} size={iconSize} />
    </PressableSurface>
  );
}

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
  /** Name of the action for screen readers. */
  label: string;
  size?: keyof typeof SIZES;
  /** Whether the icon has a round background. */
  filled?: boolean;
}

/**
 * Button with an icon. It reacts to taps in an area of at least 44 pixels, however small it is.
 * Disabled if there is no `onClick`.
 */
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

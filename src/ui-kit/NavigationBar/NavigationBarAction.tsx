/*
 * Renders an action for the end of a navigation bar, either as an icon button or as a text button,
 * with the same click handler and extra classes for both.
 */
import type { LucideIcon } from 'lucide-react';
import { IconButton } from '../IconButton/IconButton';
import { PressableSurface } from '../PressableSurface/PressableSurface';

interface NavigationBarActionProps {
  label: string;
  /** Shown instead of the label. */
  icon?: LucideIcon;
  onClick: () => void;
  /** For the colour. */
  className?: string;
}

export function NavigationBarAction({
  label,
  icon,
  onClick,
  className = '',
}: NavigationBarActionProps) {
  // The label is still needed with an icon, as it is passed on to the `IconButton`. Without an
  // icon it is the visible text, cut off at the maximum width.
  if (icon) {
    return (
      <IconButton
        icon={icon}
        label={label}
        onClick={onClick}
        className={className}
        data-testid="kpNavigationBarAction_icon_action"
      />
    );
  }
  return (
    <PressableSurface
      onClick={onClick}
      data-testid="kpNavigationBarAction_text_action"
      className={`touch-target max-w-32 truncate rounded-lg px-2 py-1.5 font-medium text-14 ${className}`}
    >
      {label}
    </PressableSurface>
  );
}

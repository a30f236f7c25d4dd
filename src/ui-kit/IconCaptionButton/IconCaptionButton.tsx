import type { LucideIcon } from 'lucide-react';
import { Icon } from '../Icon';
import { PressableSurface } from '../PressableSurface/PressableSurface';

interface IconCaptionButtonProps {
  icon: LucideIcon;
  caption: string;
  onClick: () => void;
  /** Whether this is the selected button of its row. */
  highlighted?: boolean;
}

/** Button with an icon above its caption, for rows of shortcuts and tools. */
export function IconCaptionButton({
  icon,
  caption,
  onClick,
  highlighted = false,
}: IconCaptionButtonProps) {
  return (
    <PressableSurface
      onClick={onClick}
      className={`inline-flex min-w-11 flex-col items-center gap-0.5 rounded-lg p-2 text-10 ${highlighted ? 'text-primary' : 'text-tertiary'}`}
    >
      <Icon icon={icon} />
      {caption}
    </PressableSurface>
  );
}

import { Popover } from '@base-ui/react/popover';
import { Info } from 'lucide-react';
import { type ReactNode, useEffect, useState } from 'react';
import { useText } from '@/texts';
import { Icon } from '../Icon';
import { useOverlayContainer } from '../overlays/OverlayContainerContext';
import { PressableSurface } from '../PressableSurface/PressableSurface';
import { readingDirectionSign } from '../theme/readingDirectionSign';

const DISPLAY_MS = 3_000;
const GAP = 10;

type Side = 'top' | 'bottom' | 'left' | 'right';

interface TapTooltipProps {
  message: ReactNode;
  /** Preferred side. If there isn't enough space, the tooltip is displayed on another one. */
  side?: Side;
  align?: 'start' | 'center' | 'end';
  /** Element to tap. By default an info icon. */
  children?: ReactNode;
}

/**
 * Short explanation beside the tapped element. Closes after 3 seconds, or when the user touches the
 * screen elsewhere.
 */
export function TapTooltip({
  message,
  side = readingDirectionSign() > 0 ? 'right' : 'left',
  align = 'center',
  children = <Icon icon={Info} size={16} className="text-tertiary" />,
}: TapTooltipProps) {
  const t = useText();
  const container = useOverlayContainer();
  /**
   * Number of taps since the tooltip was opened, 0 while it is closed. Every tap restarts the
   * timer.
   */
  const [taps, setTaps] = useState(0);
  const [isHovered, setHovered] = useState(false);

  useEffect(() => {
    if (taps === 0 || isHovered) return;
    const timer = setTimeout(() => setTaps(0), DISPLAY_MS);
    return () => clearTimeout(timer);
  }, [taps, isHovered]);

  if (!message) return children;
  return (
    <Popover.Root
      open={taps > 0}
      onOpenChange={(open, { reason }) => {
        if (reason === 'trigger-hover') setHovered(open);
        setTaps(open || reason === 'trigger-press' ? taps + 1 : 0);
      }}
    >
      <Popover.Trigger
        openOnHover
        delay={0}
        closeDelay={100}
        render={<PressableSurface />}
        aria-label={typeof children === 'string' ? undefined : t('kit_explain')}
        className="touch-target inline-flex rounded"
      >
        {children}
      </Popover.Trigger>
      <Popover.Portal container={container}>
        <Popover.Positioner
          side={side}
          align={align}
          sideOffset={GAP}
          collisionPadding={8}
          className="popup-place"
        >
          <Popover.Popup initialFocus={false} role="status" className="bubble">
            <Popover.Arrow className="bubble-arrow" />
            {message}
          </Popover.Popup>
        </Popover.Positioner>
      </Popover.Portal>
    </Popover.Root>
  );
}

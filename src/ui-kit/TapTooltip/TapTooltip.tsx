import { Popover } from '@base-ui/react/popover';
import { Info } from 'lucide-react';
import { type ReactNode, useEffect, useState } from 'react';
import { useText } from '@/texts';
import { Icon } from '../Icon';
import { useOverlayPlace } from '../overlays/OverlayPlaceContext';
import { PressableSurface } from '../PressableSurface/PressableSurface';
import { onward } from '../theme/onward';

const SHOWN_MS = 3_000;
const GAP = 10;

type Side = 'top' | 'bottom' | 'left' | 'right';

interface TapTooltipProps {
  message: ReactNode;
  /** Where it stands by preference; it goes elsewhere where it has no room. */
  side?: Side;
  align?: 'start' | 'center' | 'end';
  /** What is tapped: an info icon unless given. */
  children?: ReactNode;
}

/** A few words of help beside what was tapped. They go by themselves, or with the next touch elsewhere. */
export function TapTooltip({
  message,
  side = onward() > 0 ? 'right' : 'left',
  align = 'center',
  children = <Icon icon={Info} size={16} className="text-tertiary" />,
}: TapTooltipProps) {
  const t = useText();
  const place = useOverlayPlace();
  /** Counts the taps, each of which starts the time anew; 0 while it is closed. */
  const [taps, setTaps] = useState(0);
  const [isHovered, setHovered] = useState(false);

  useEffect(() => {
    if (taps === 0 || isHovered) return;
    const timer = setTimeout(() => setTaps(0), SHOWN_MS);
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
      <Popover.Portal container={place}>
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

import { Drawer } from '@base-ui/react/drawer';
import {
  type CSSProperties,
  type ReactNode,
  type RefObject,
  useState,
  useSyncExternalStore,
} from 'react';
import { useText } from '@/texts';
import { OverlayPlaceContext, useOverlayPlace } from '../overlays/OverlayPlaceContext';
import { type ModalProps, useModal } from '../overlays/useModal';
import { useCoversPage } from './RestsBehindSheet';

/** Parts of the room that there is. */
const WHOLE = 1;
const LOW = 0.62;

/** Then the page is seen beside it. */
const wide = matchMedia('(min-width: 560.1px)');

function watchWidth(listener: () => void) {
  wide.addEventListener('change', listener);
  return () => wide.removeEventListener('change', listener);
}

const useIsWiderThanSheet = () => useSyncExternalStore(watchWidth, () => wide.matches);

interface TwoHeightSheetProps extends ModalProps {
  label: string;
  /** At its lower height. The finger changes it, and whoever needs all the room. */
  isLow: boolean;
  onLowChange: (isLow: boolean) => void;
  /** Has the focus again afterwards, for an opener that is hidden meanwhile. */
  opener?: RefObject<HTMLElement | null>;
  /** Where it grows from and goes back to, as a `transform-origin`; by default the lower edge. */
  origin?: string | undefined;
  className?: string;
  /** Fills it at either height, and scrolls by itself. */
  children: ReactNode;
}

/** A panel nearly as high as the screen, which follows the finger to a lower height and off the screen. */
export function TwoHeightSheet({
  label,
  isLow,
  onLowChange,
  opener,
  origin,
  className = '',
  children,
  ...modal
}: TwoHeightSheetProps) {
  const t = useText();
  const root = useModal(modal);
  const [isSettled, setSettled] = useState(false);
  const isWide = useIsWiderThanSheet();
  useCoversPage(modal.open && isSettled && !isLow && !isWide);
  return (
    <Drawer.Root
      {...root}
      onOpenChangeComplete={(isOpen) => {
        setSettled(isOpen);
        root.onOpenChangeComplete(isOpen);
      }}
      snapPoints={[LOW, WHOLE]}
      snapToSequentialPoints
      snapPoint={isLow ? LOW : WHOLE}
      onSnapPointChange={(point) => point !== null && onLowChange(point === LOW)}
    >
      <Drawer.VirtualKeyboardProvider>
        <Drawer.Portal container={useOverlayPlace()}>
          <Drawer.Backdrop forceRender className="overlay-backdrop two-height-backdrop" />
          <Drawer.Viewport className="sheet-viewport two-height-viewport">
            <Drawer.Popup
              aria-label={label}
              finalFocus={opener}
              className={`sheet two-height-sheet ${origin ? 'two-height-grown' : ''} ${className}`}
              style={{ transformOrigin: origin, '--low-part': LOW } as CSSProperties}
            >
              <div className="flex h-3 shrink-0 items-end justify-center">
                <div className="h-1 w-10 rounded-full bg-fill-strong" />
              </div>
              <button type="button" onClick={modal.onClose} className="sr-only">
                {t('kit_close')}
              </button>
              <Drawer.Content className="flex min-h-0 flex-1 flex-col">
                <OverlayPlaceContext value={undefined}>{children}</OverlayPlaceContext>
              </Drawer.Content>
            </Drawer.Popup>
          </Drawer.Viewport>
        </Drawer.Portal>
      </Drawer.VirtualKeyboardProvider>
    </Drawer.Root>
  );
}

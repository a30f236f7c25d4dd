import { Drawer } from '@base-ui/react/drawer';
import {
  type CSSProperties,
  type ReactNode,
  type RefObject,
  useState,
  useSyncExternalStore,
} from 'react';
import { useText } from '@/texts';
import { OverlayContainerContext, useOverlayContainer } from '../overlays/OverlayContainerContext';
import { type ModalProps, useModal } from '../overlays/useModal';
import { usePausePageBehind } from './PausedBehindSheet';

/** Heights of the sheet, as fractions of the available height. */
const FULL_HEIGHT = 1;
const LOW_HEIGHT = 0.62;

/** From this width on, the page is visible beside the sheet. */
const wideScreen = matchMedia('(min-width: 560.1px)');

function watchWidth(listener: () => void) {
  wideScreen.addEventListener('change', listener);
  return () => wideScreen.removeEventListener('change', listener);
}

const useIsWiderThanSheet = () => useSyncExternalStore(watchWidth, () => wideScreen.matches);

interface TwoHeightSheetProps extends ModalProps {
  label: string;
  /**
   * Whether the sheet is at its lower height. Changes when the user drags the sheet, or when its
   * content needs the full height.
   */
  isLow: boolean;
  onLowChange: (isLow: boolean) => void;
  /**
   * Receives the focus when the sheet is closed. Needed if the button that opened the sheet is
   * hidden in the meantime.
   */
  opener?: RefObject<HTMLElement | null>;
  /**
   * `transform-origin` of the animation that opens and closes the sheet. By default the sheet
   * slides in from the bottom.
   */
  origin?: string | undefined;
  className?: string;
  /** Must fill the sheet at both heights, and scroll itself. */
  children: ReactNode;
}

/**
 * Sheet that is nearly as high as the screen. The user can drag it to a lower height, or further
 * down to close it.
 */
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
  usePausePageBehind(modal.open && isSettled && !isLow && !isWide);
  return (
    <Drawer.Root
      {...root}
      onOpenChangeComplete={(isOpen) => {
        setSettled(isOpen);
        root.onOpenChangeComplete(isOpen);
      }}
      snapPoints={[LOW_HEIGHT, FULL_HEIGHT]}
      snapToSequentialPoints
      snapPoint={isLow ? LOW_HEIGHT : FULL_HEIGHT}
      onSnapPointChange={(point) => point !== null && onLowChange(point === LOW_HEIGHT)}
    >
      <Drawer.VirtualKeyboardProvider>
        <Drawer.Portal container={useOverlayContainer()}>
          <Drawer.Backdrop forceRender className="overlay-backdrop two-height-backdrop" />
          <Drawer.Viewport className="sheet-viewport two-height-viewport">
            <Drawer.Popup
              aria-label={label}
              finalFocus={opener}
              className={`sheet two-height-sheet ${origin ? 'two-height-grown' : ''} ${className}`}
              style={{ transformOrigin: origin, '--low-part': LOW_HEIGHT } as CSSProperties}
            >
              <div className="flex h-3 shrink-0 items-end justify-center">
                <div className="h-1 w-10 rounded-full bg-fill-strong" />
              </div>
              <button type="button" onClick={modal.onClose} className="sr-only">
                {t('kit_close')}
              </button>
              <Drawer.Content className="flex min-h-0 flex-1 flex-col">
                <OverlayContainerContext value={undefined}>{children}</OverlayContainerContext>
              </Drawer.Content>
            </Drawer.Popup>
          </Drawer.Viewport>
        </Drawer.Portal>
      </Drawer.VirtualKeyboardProvider>
    </Drawer.Root>
  );
}

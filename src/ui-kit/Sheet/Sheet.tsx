import { Drawer } from '@base-ui/react/drawer';
import { X } from 'lucide-react';
import type { ReactNode } from 'react';
import { useText } from '@/texts';
import { IconButton } from '../IconButton/IconButton';
import { OverlayContainerContext, useOverlayContainer } from '../overlays/OverlayContainerContext';
import { type ModalProps, useModal } from '../overlays/useModal';

export interface SheetFrameProps {
  title?: string | undefined;
  /** Name for screen readers, if the sheet has no title. */
  label?: string | undefined;
  /** Button between the title and the close button. Not displayed without a title. */
  action?: ReactNode;
  /** Buttons below the content. They stay in place while the content scrolls. */
  footer?: ReactNode;
  /**
   * `full` for long or searchable content. The height then stays the same while the content
   * changes.
   */
  height?: 'content' | 'full' | undefined;
  /** `none` for content that reaches the edges, such as rows. */
  padding?: 'sides' | 'none' | undefined;
  /**
   * False for content that scrolls itself, such as tabs with a list each. Such content reaches the
   * bottom of the screen, and needs a padding of `--inset-bottom` below its last row.
   */
  scroll?: boolean | undefined;
}

interface SheetProps extends SheetFrameProps, ModalProps {
  children: ReactNode;
}

/** Panel that slides in from the bottom. The user can drag it down to close it. */
export function Sheet({
  title,
  label,
  action,
  footer,
  height = 'content',
  padding = 'sides',
  scroll = true,
  children,
  ...modal
}: SheetProps) {
  const t = useText();
  const isDraggable = modal.closesOnBack !== false;
  const scrollerClassName = footer ? 'page-scroller' : 'pb-[max(24px,var(--inset-bottom))]';
  return (
    <Drawer.Root {...useModal(modal)}>
      <Drawer.VirtualKeyboardProvider>
        <Drawer.Portal container={useOverlayContainer()}>
          <Drawer.Backdrop forceRender className="overlay-backdrop" />
          <Drawer.Viewport className="sheet-viewport">
            <Drawer.Popup
              data-testid="kp_lightbox"
              aria-label={title ? undefined : label}
              className={`sheet ${height === 'full' ? 'h-full' : ''}`}
              {...(!isDraggable && { 'data-base-ui-swipe-ignore': '' })}
            >
              <div className="flex h-3 shrink-0 items-end justify-center">
                {isDraggable && <div className="h-1 w-8 rounded-full bg-fill-strong" />}
              </div>
              {!title && modal.closesOnBack !== false && (
                <button type="button" onClick={modal.onClose} className="sr-only">
                  {t('kit_close')}
                </button>
              )}
              {title && (
                <header className="flex shrink-0 items-center gap-2 ps-4 pe-2 py-2">
                  <Drawer.Title className="line-clamp-2 min-w-0 flex-1 font-bold text-18">
                    {title}
                  </Drawer.Title>
                  {action}
                  <IconButton
                    icon={X}
                    label={t('kit_close')}
                    onClick={modal.onClose}
                    data-leave-button
                    size="large"
                  />
                </header>
              )}
              <Drawer.Content
                className={`min-h-0 flex-1 ${padding === 'sides' ? 'px-4' : ''} ${scroll ? `overflow-y-auto overscroll-contain ${scrollerClassName}` : 'flex flex-col'}`}
              >
                <OverlayContainerContext value={undefined}>{children}</OverlayContainerContext>
                {scroll && footer && <div className="h-4" />}
              </Drawer.Content>
              {footer && (
                <footer className="shrink-0 px-4 pt-2 pb-[max(16px,var(--inset-bottom))]">
                  {footer}
                </footer>
              )}
            </Drawer.Popup>
          </Drawer.Viewport>
        </Drawer.Portal>
      </Drawer.VirtualKeyboardProvider>
    </Drawer.Root>
  );
}

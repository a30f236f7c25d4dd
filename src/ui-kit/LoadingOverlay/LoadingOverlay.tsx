import { useLayoutEffect, useRef, useState } from 'react';
import { useText } from '@/texts';
import { BarLoadingIndicator } from '../BarLoadingIndicator/BarLoadingIndicator';
import { lazyComponent } from '../lazyComponent';
import { PASSED_ON } from '../overlays/BackLayer';
import { blockTapsAt } from '../overlays/blockDoubleTap';
import { useBackHandler } from '../overlays/useBackHandler';
import { cancelPageBlocks, getTopBlocks, LATE_AFTER_MS, type PageBlock } from './pageBlocks';
import { forwardTap, leaveButtonAt } from './tapsOnOverlay';
import { useTopBlocks } from './useTopBlocks';

/**
 * Blocks the page, sheet or dialog on top while an action runs that must not be disturbed. Started
 * with `showLoading`.
 */
export function LoadingOverlay() {
  const blocks = useTopBlocks();
  return blocks.length > 0 && <Cover blocks={blocks} />;
}

/** Delay of the loading indicator. Shorter waits don't show it. */
const INDICATOR_DELAY_MS = 500;

/** Not needed for the first screen, so it has a script of its own. */
const LateRequestNotice = lazyComponent(
  async () => (await import('./LateRequestNotice')).LateRequestNotice,
);

function focusFirstOf(elements: PageBlock['focusTargets']) {
  // Elements behind a sheet that is still open are hidden, and can't have the focus.
  const visibleElement = elements.find(
    (element) => element?.isConnected && !element.closest('[aria-hidden=true]'),
  );
  // If the form was cleared after sending, its button is disabled and can't have the focus, so the
  // page gets it.
  const target = visibleElement?.matches(':disabled')
    ? visibleElement.closest('[tabindex]')
    : visibleElement;
  if (target instanceof HTMLElement) target.focus({ preventScroll: true });
}

function Cover({ blocks }: { readonly blocks: readonly PageBlock[] }) {
  const t = useText();
  const [mountedAt] = useState(Date.now);
  /** Elements that had the focus, the latest first. */
  const [focusTargets] = useState(blocks[0]?.focusTargets ?? []);
  const dialog = useRef<HTMLDialogElement>(null);
  const waitsForTapsUntil = Math.max(...blocks.map((block) => block.waitsForTapsUntil));
  // Time with a dialog above the page doesn't count, as the user wasn't waiting. If the request is
  // already known to be late, they have waited long enough.
  const isLate = blocks.some(({ lateText }) => lateText !== null);
  const waitStartedAt = Math.max(mountedAt, waitsForTapsUntil);
  const canLeaveAt = waitStartedAt + (isLate ? INDICATOR_DELAY_MS : LATE_AFTER_MS);
  /** Unblocks the page if the user has waited long enough. Returns whether it did. */
  const unblockIfLate = (): boolean => {
    const canLeave = Date.now() >= canLeaveAt;
    if (canLeave) cancelPageBlocks();
    return canLeave;
  };
  /**
   * Unblocks the page if the user has waited long enough. Returns whether the user also leaves the
   * page. A tap on the page's own back arrow always leaves it: `onClick` has already removed
   * the blocks, so their `staysOnPage` no longer counts.
   */
  const unblockAndLeave = (): boolean => {
    // Going back from the first page would leave the app.
    const staysOnPage = getTopBlocks().some((block) => block.staysOnPage || block.isOnFirstPage);
    return unblockIfLate() && !staysOnPage;
  };
  useBackHandler(true, () => (unblockAndLeave() ? PASSED_ON : undefined));
  useLayoutEffect(() => {
    const element = dialog.current;
    element?.showModal();
    return () => {
      // Catches a double tap on the back button, which would otherwise reach the page below.
      const backButton = element?.querySelector('button');
      if (backButton) blockTapsAt(backButton);
      element?.close();
      // A dialog that was closed while the page was blocked couldn't return the focus to the page.
      const isFocusLost = [document.body, element].includes(document.activeElement as HTMLElement);
      if (isFocusLost) focusFirstOf(focusTargets);
    };
  }, [focusTargets]);
  /**
   * Browsers send Escape and their back gesture to the open `<dialog>`, so it has to pass them on
   * to the page.
   */
  const goBack = () => {
    if (unblockAndLeave()) history.back();
  };
  return (
    <dialog
      ref={dialog}
      aria-label={t('kit_loading')}
      onClick={(event) => {
        const leaveButton = leaveButtonAt(event);
        if (!leaveButton) forwardTap(event);
        else if (unblockIfLate()) leaveButton.click();
      }}
      onKeyDown={(event) => {
        // Ignores all keys except on the overlay's own button.
        if (event.target === event.currentTarget && event.key !== 'Tab') event.preventDefault();
        if (event.key === 'Escape') goBack();
      }}
      onCancel={(event) => {
        event.preventDefault();
        goBack();
      }}
      // Browsers allow only the first back gesture to be prevented. The next one closes the dialog,
      // so it is opened again.
      onClose={({ currentTarget }) => currentTarget.showModal()}
      className="loading-overlay"
      // If a button waits for further taps, each of them extends this delay.
      style={{ animationDelay: `${waitStartedAt - mountedAt + INDICATOR_DELAY_MS}ms` }}
    >
      <BarLoadingIndicator size={32} />
      <LateRequestNotice blocks={blocks} canLeaveAt={canLeaveAt} onBack={goBack} />
    </dialog>
  );
}

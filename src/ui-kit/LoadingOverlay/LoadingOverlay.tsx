import { useLayoutEffect, useRef, useState } from 'react';
import { useText } from '@/texts';
import { BarLoadingIndicator } from '../BarLoadingIndicator/BarLoadingIndicator';
import { lazyComponent } from '../lazyComponent';
import { PASSED_ON } from '../overlays/BackLayer';
import { blockTapsAt } from '../overlays/blockDoubleTap';
import { useBackHandler } from '../overlays/useBackHandler';
import { cancelPageBlocks, getTopBlocks, LATE_AFTER_MS, type PageBlock } from './pageBlocks';
import { forwardTap, leaveButtonAt } from './tapsOnCover';
import { useTopBlocks } from './useTopBlocks';

/**
 * Blocks the page, sheet or dialog on top while an action runs that must not be disturbed. Started
 * with `showLoading`.
 */
export function LoadingOverlay() {
  const held = useTopBlocks();
  return held.length > 0 && <Cover held={held} />;
}

/** Delay of the loading indicator. Shorter waits don't show it. */
const UNSEEN_MS = 500;

/** Not needed for the first screen, so it has a script of its own. */
const LateRequestNotice = lazyComponent(
  async () => (await import('./LateRequestNotice')).LateRequestNotice,
);

function focusFirstOf(places: PageBlock['focused']) {
  // Elements behind a sheet that is still open are hidden, and can't have the focus.
  const seen = places.find((one) => one?.isConnected && !one.closest('[aria-hidden=true]'));
  // If the form was cleared after sending, its button is disabled and can't have the focus, so the
  // page gets it.
  const place = seen?.matches(':disabled') ? seen.closest('[tabindex]') : seen;
  if (place instanceof HTMLElement) place.focus({ preventScroll: true });
}

function Cover({ held }: { readonly held: readonly PageBlock[] }) {
  const t = useText();
  const [mountedAt] = useState(Date.now);
  /** Elements that had the focus, the latest first. */
  const [last] = useState(held[0]?.focused ?? []);
  const dialog = useRef<HTMLDialogElement>(null);
  const pausesUntil = Math.max(...held.map((hold) => hold.pausesUntil));
  // Time with a dialog above the page doesn't count, as the user wasn't waiting. If the request is
  // already known to be late, they have waited long enough.
  const isLate = held.some(({ about }) => about !== null);
  const begun = Math.max(mountedAt, pausesUntil);
  const freeAt = begun + (isLate ? UNSEEN_MS : LATE_AFTER_MS);
  /** Unblocks the page if the user has waited long enough. Returns whether it did. */
  const letGo = (): boolean => {
    const mayGo = Date.now() >= freeAt;
    if (mayGo) cancelPageBlocks();
    return mayGo;
  };
  /**
   * Unblocks the page if the user has waited long enough. Returns whether they leave the page as
   * well. After a tap on the page's own back arrow, which has already unblocked it, they always do.
   */
  const goStepBack = (): boolean => {
    // Going back from the first page would leave the app.
    const staysHere = getTopBlocks().some((hold) => hold.isStep || hold.isOnFirstPage);
    return letGo() && !staysHere;
  };
  useBackHandler(true, () => (goStepBack() ? PASSED_ON : undefined));
  useLayoutEffect(() => {
    const element = dialog.current;
    element?.showModal();
    return () => {
      // Catches a double tap on the back button, which would otherwise reach the page below.
      const wayBack = element?.querySelector('button');
      if (wayBack) blockTapsAt(wayBack);
      element?.close();
      // A dialog above the blocked page couldn't return the focus to it.
      const isLost = [document.body, element].includes(document.activeElement as HTMLElement);
      if (isLost) focusFirstOf(last);
    };
  }, [last]);
  /**
   * Browsers send Escape and their back gesture to the open `<dialog>`, so it has to pass them on
   * to the page.
   */
  const goBack = () => {
    if (goStepBack()) history.back();
  };
  return (
    <dialog
      ref={dialog}
      aria-label={t('kit_loading')}
      onClick={(event) => {
        const wayOut = leaveButtonAt(event);
        if (!wayOut) forwardTap(event);
        else if (letGo()) wayOut.click();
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
      style={{ animationDelay: `${begun - mountedAt + UNSEEN_MS}ms` }}
    >
      <BarLoadingIndicator size={32} />
      <LateRequestNotice held={held} freeAt={freeAt} onBack={goBack} />
    </dialog>
  );
}

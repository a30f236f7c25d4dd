import { useLayoutEffect, useRef, useState } from 'react';
import { useText } from '@/texts';
import { BarLoadingIndicator } from '../BarLoadingIndicator/BarLoadingIndicator';
import { lazyExtra } from '../lazyExtra';
import { PASSED_ON } from '../overlays/BackLayer';
import { coverPlaceOf } from '../overlays/coverLastTap';
import { useBackHandler } from '../overlays/useBackHandler';
import { goBackFromHeld, HELD_MS, type Hold, holdsOnTop } from './holds';
import { passTapOn, wayOutAt } from './tapsOnCover';
import { useHoldsOnTop } from './useHoldsOnTop';

/** Keeps still what is on top while something runs that must not be disturbed. */
export function LoadingOverlay() {
  const held = useHoldsOnTop();
  return held.length > 0 && <Cover held={held} />;
}

/** What is soon over shows no sign of loading. */
const UNSEEN_MS = 500;

/** The first screen has no use for it. */
const WayBack = lazyExtra(async () => (await import('./WayBack')).WayBack);

function focusFirstOf(places: Hold['focused']) {
  // A sheet that is still open hides what opened it.
  const seen = places.find((one) => one?.isConnected && !one.closest('[aria-hidden=true]'));
  // What was sent may have emptied its form, whose button then takes no focus: its page does.
  const place = seen?.matches(':disabled') ? seen.closest('[tabindex]') : seen;
  if (place instanceof HTMLElement) place.focus({ preventScroll: true });
}

function Cover({ held }: { readonly held: readonly Hold[] }) {
  const t = useText();
  const [mountedAt] = useState(Date.now);
  /** What had the focus at the tap, and before. */
  const [last] = useState(held[0]?.focused ?? []);
  const dialog = useRef<HTMLDialogElement>(null);
  const pausesUntil = Math.max(...held.map((hold) => hold.pausesUntil));
  // As long as a question lay above it nobody waited for it; what is known to be late he has waited for.
  const isLate = held.some(({ about }) => about !== null);
  const begun = Math.max(mountedAt, pausesUntil);
  const freeAt = begun + (isLate ? UNSEEN_MS : HELD_MS);
  /** Answers whether the user may go back. */
  const letGo = (): boolean => {
    const mayGo = Date.now() >= freeAt;
    if (mayGo) goBackFromHeld();
    return mayGo;
  };
  /** Answers whether the page goes back, too. Its own arrow comes by here when it has let go already. */
  const goStepBack = (): boolean => {
    // From the first page it would lead out of the app.
    const staysHere = holdsOnTop().some((hold) => hold.isStep || hold.isOnFirstPage);
    return letGo() && !staysHere;
  };
  useBackHandler(true, () => (goStepBack() ? PASSED_ON : undefined));
  useLayoutEffect(() => {
    const element = dialog.current;
    element?.showModal();
    return () => {
      // "Back" stands in the middle of what can be tapped from now on.
      const wayBack = element?.querySelector('button');
      if (wayBack) coverPlaceOf(wayBack);
      element?.close();
      // A question that lay above it meanwhile couldn't give the focus back to what was still held.
      const isLost = [document.body, element].includes(document.activeElement as HTMLElement);
      if (isLost) focusFirstOf(last);
    };
  }, [last]);
  /** Browsers give their back gesture, and Escape, to the dialog: once it lets go, the page has them. */
  const goBack = () => {
    if (goStepBack()) history.back();
  };
  return (
    <dialog
      ref={dialog}
      aria-label={t('kit_loading')}
      onClick={(event) => {
        const wayOut = wayOutAt(event);
        if (!wayOut) passTapOn(event);
        else if (letGo()) wayOut.click();
      }}
      onKeyDown={(event) => {
        // Only the button on it hears a key.
        if (event.target === event.currentTarget && event.key !== 'Tab') event.preventDefault();
        if (event.key === 'Escape') goBack();
      }}
      onCancel={(event) => {
        event.preventDefault();
        goBack();
      }}
      // Browsers let only the first back gesture be refused.
      onClose={({ currentTarget }) => currentTarget.showModal()}
      className="loading-overlay"
      // Each further tap that a button waits for begins the pause anew.
      style={{ animationDelay: `${begun - mountedAt + UNSEEN_MS}ms` }}
    >
      <BarLoadingIndicator size={32} />
      <WayBack held={held} freeAt={freeAt} onBack={goBack} />
    </dialog>
  );
}

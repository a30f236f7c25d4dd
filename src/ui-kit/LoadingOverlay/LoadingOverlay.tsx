import { useLayoutEffect, useRef } from 'react';
import { useStore } from 'zustand';
import { useText } from '@/texts';
import { BarLoadingIndicator } from '../BarLoadingIndicator/BarLoadingIndicator';
import { PASSED_ON } from '../overlays/BackLayer';
import { frontLayers, openedOverlays } from '../overlays/openOverlay';
import { useBackHandler } from '../overlays/useBackHandler';
import { holds, leaveHeld, onTopOf, passTapOn } from './showLoading';

/** Keeps still what is on top while something runs that must not be disturbed. */
export function LoadingOverlay() {
  const held = onTopOf(useStore(holds), useStore(openedOverlays), useStore(frontLayers));
  return held.length > 0 && <Cover pause={Math.min(...held.map(({ pause }) => pause))} />;
}

/** What is soon over shows no sign of loading. */
const UNSEEN_MS = 300;

function Cover({ pause }: { pause: number }) {
  const t = useText();
  const dialog = useRef<HTMLDialogElement>(null);
  useBackHandler(true, () => (leaveHeld() ? PASSED_ON : undefined));
  useLayoutEffect(() => {
    const element = dialog.current;
    element?.showModal();
    return () => element?.close();
  }, []);
  /** Browsers give their back gesture, and Escape, to the dialog: once it lets go, the page has them. */
  const goBack = () => leaveHeld() && history.back();
  return (
    <dialog
      ref={dialog}
      aria-busy
      aria-label={t('kit_loading')}
      onClick={passTapOn}
      onKeyDown={(event) => {
        event.preventDefault();
        if (event.key === 'Escape') goBack();
      }}
      onCancel={(event) => {
        event.preventDefault();
        goBack();
      }}
      // Browsers let only the first back gesture be refused.
      onClose={({ currentTarget }) => currentTarget.showModal()}
      className="loading-overlay"
      style={{ animationDelay: `${pause + UNSEEN_MS}ms` }}
    >
      <BarLoadingIndicator size={32} />
    </dialog>
  );
}

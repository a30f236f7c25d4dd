import { useLayoutEffect, useRef } from 'react';
import { useStore } from 'zustand';
import { useText } from '@/texts';
import { BarLoadingIndicator } from '../BarLoadingIndicator/BarLoadingIndicator';
import { useBackHandler } from '../overlays/useBackHandler';
import { loadingStore } from './showLoading';

/** Covers the screen while something runs that must not be disturbed. */
export function LoadingOverlay() {
  const isLoading = useStore(loadingStore, (count) => count > 0);
  return isLoading && <Cover />;
}

function Cover() {
  const t = useText();
  const dialog = useRef<HTMLDialogElement>(null);
  useBackHandler(true, () => {});
  useLayoutEffect(() => {
    const element = dialog.current;
    element?.showModal();
    return () => element?.close();
  }, []);
  return (
    <dialog
      ref={dialog}
      aria-busy
      aria-label={t('kit_loading')}
      onKeyDown={(event) => event.preventDefault()}
      onCancel={(event) => event.preventDefault()}
      // Browsers let only the first back gesture be refused.
      onClose={({ currentTarget }) => currentTarget.showModal()}
      className="loading-overlay"
    >
      <BarLoadingIndicator size={32} />
    </dialog>
  );
}

import { Activity, useEffect } from 'react';
import { useStore } from 'zustand';
import { watchForeground } from '@/platform/appLifecycle';
import { LoadingOverlay } from '../LoadingOverlay/LoadingOverlay';
import { sight } from '../Toast/showToast';
import { ToastView } from '../Toast/ToastView';
import { lateHost } from './lateHost';
import { OpenedOverlays } from './OpenedOverlays';

interface OverlayHostProps {
  /** Somebody else may hold the phone: only what is opened above all pages is shown. */
  readonly isLocked?: boolean;
}

/** Stands once in the app, above its pages, for all that doesn't belong to one of them. */
export function OverlayHost({ isLocked = false }: OverlayHostProps) {
  const { TourHost } = useStore(lateHost);
  useEffect(
    () => watchForeground((isInFront) => sight.setState({ isFree: isInFront && !isLocked })),
    [isLocked],
  );
  return (
    <>
      <OpenedOverlays />
      <Activity mode={isLocked ? 'hidden' : 'visible'}>{TourHost && <TourHost />}</Activity>
      <ToastView isLocked={isLocked} />
      <LoadingOverlay />
    </>
  );
}

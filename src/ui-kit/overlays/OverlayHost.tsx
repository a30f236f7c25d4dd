import { Activity, useEffect } from 'react';
import { useStore } from 'zustand';
import { watchForeground } from '@/platform/appLifecycle';
import { LoadingOverlay } from '../LoadingOverlay/LoadingOverlay';
import { appVisibility } from '../Toast/showToast';
import { ToastView } from '../Toast/ToastView';
import { OpenedOverlays } from './OpenedOverlays';
import { tourHost } from './tourHost';

interface OverlayHostProps {
  /**
   * Whether the app lock is shown. Someone else may be holding the phone, so tours and toasts are
   * hidden. Overlays above all pages stay visible.
   */
  readonly isLocked?: boolean;
}

/** Renders everything that doesn't belong to a single page. Mounted once, above the pages. */
export function OverlayHost({ isLocked = false }: OverlayHostProps) {
  const { TourHost } = useStore(tourHost);
  useEffect(
    () =>
      watchForeground((isInFront) => appVisibility.setState({ isVisible: isInFront && !isLocked })),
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

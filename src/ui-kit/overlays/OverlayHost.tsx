import { FloatingLayer } from '../FloatingLayer/FloatingLayer';
import { LoadingOverlay } from '../LoadingOverlay/LoadingOverlay';
import { ToastView } from '../Toast/ToastView';
import { TourHost } from '../Tour/TourHost';
import { OpenedOverlays } from './OpenedOverlays';

/** Stands once in the app, above its pages, for all that doesn't belong to one of them. */
export function OverlayHost() {
  return (
    <>
      <FloatingLayer />
      <OpenedOverlays />
      <TourHost />
      <ToastView />
      <LoadingOverlay />
    </>
  );
}

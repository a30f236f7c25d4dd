import { LoadingOverlay } from '../LoadingOverlay/LoadingOverlay';
import { ToastView } from '../Toast/ToastView';
import { OpenedOverlays } from './OpenedOverlays';

/** Stands once in the app, above its pages: what code shows there, messages and the loading cover. */
export function OverlayHost() {
  return (
    <>
      <OpenedOverlays />
      <ToastView />
      <LoadingOverlay />
    </>
  );
}

import { Suspense, use } from 'react';
import { useStore } from 'zustand';
import { BackLayerContext } from './BackLayer';
import { OverlayErrorBoundary } from './OverlayErrorBoundary';
import { type OpenedOverlay, openedOverlays } from './openOverlay';

/**
 * Renders the overlays that `openOverlay` has opened on this page or, outside the pages, above all
 * of them.
 */
export function OpenedOverlays() {
  const layer = use(BackLayerContext);
  const overlays = useStore(openedOverlays).filter((overlay) => overlay.layer === layer);
  return overlays.map((overlay) => (
    <OverlayErrorBoundary key={overlay.key} onFailure={overlay.remove}>
      <Suspense>
        <OverlayContent overlay={overlay} />
      </Suspense>
    </OverlayErrorBoundary>
  ));
}

const OverlayContent = ({ overlay }: { overlay: OpenedOverlay }) => overlay.render(overlay.open);

import { Suspense, use } from 'react';
import { useStore } from 'zustand';
import { BackLayerContext } from './BackLayer';
import { openedOverlays } from './openOverlay';

/** Draws what code has opened on this page or, outside the pages, above them all. */
export function OpenedOverlays() {
  const layer = use(BackLayerContext);
  const overlays = useStore(openedOverlays).filter((overlay) => overlay.layer === layer);
  return overlays.map(({ key, open, draw }) => <Suspense key={key}>{draw(open)}</Suspense>);
}

import { lazy, Suspense } from 'react';
import { useStore } from 'zustand';
import { OverlayErrorBoundary } from '../overlays/OverlayErrorBoundary';
import { finishTour, tourStore } from './tour';

const TourOverlay = lazy(async () => ({ default: (await import('./TourOverlay')).TourOverlay }));

export function TourHost() {
  const isRunning = useStore(tourStore, ({ running }) => running !== null);
  return (
    isRunning && (
      <OverlayErrorBoundary onFailure={finishTour}>
        <Suspense>
          <TourOverlay />
        </Suspense>
      </OverlayErrorBoundary>
    )
  );
}

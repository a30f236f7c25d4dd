import { type ReactElement, useEffect, useRef } from 'react';
import { tourHost } from '../overlays/tourHost';
import { TourHost } from './TourHost';
import { addTourStep, type TourStepOptions } from './tour';

interface TourStepProps extends TourStepOptions {
  /** Target of the step. */
  children: ReactElement;
}

/** Makes the element inside it a step of a tour. `showTour(group)` starts the tour. */
export function TourStep({ children, ...step }: TourStepProps) {
  const frame = useRef<HTMLDivElement>(null);
  useEffect(() => tourHost.setState({ TourHost }), []);
  // Runs after every render, because the content of the card may have changed.
  useEffect(() => addTourStep({ ...step, frame }));
  return (
    <div ref={frame} className="contents">
      {children}
    </div>
  );
}

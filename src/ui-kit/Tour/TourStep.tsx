import { type ReactElement, useEffect, useRef } from 'react';
import { lateHost } from '../overlays/lateHost';
import { TourHost } from './TourHost';
import { addTourStep, type TourStepOptions } from './tour';

interface TourStepProps extends TourStepOptions {
  /** What the step points at. */
  children: ReactElement;
}

/** Wrapped around a part of a screen, it makes a step of a tour. `startTour(group)` begins it. */
export function TourStep({ children, ...step }: TourStepProps) {
  const frame = useRef<HTMLDivElement>(null);
  useEffect(() => lateHost.setState({ TourHost }), []);
  // After every render: what the card says may have changed.
  useEffect(() => addTourStep({ ...step, frame }));
  return (
    <div ref={frame} className="contents">
      {children}
    </div>
  );
}

import type { ReactElement, ReactNode } from 'react';
import { TourCard } from '@/ui-kit/Tour/TourCard';
import { TourStep } from '@/ui-kit/Tour/TourStep';
import type { TourStepOptions } from '@/ui-kit/Tour/tour';

export const GUIDE = 'assistant';

/** The first is on the main page, the others are in the panel: they are never all there. */
const STEPS = 5;

interface GuideStepProps extends Omit<TourStepOptions, 'group' | 'card'> {
  title: string;
  /** Says more. */
  text?: ReactNode;
  /** What leads on, where no further step is on the screen yet. */
  onNext?: () => void;
  children: ReactElement;
}

/** A step of the tour that shows newcomers the assistant. */
export const GuideStep = ({ title, text, onNext, children, ...step }: GuideStepProps) => (
  <TourStep
    {...step}
    group={GUIDE}
    card={(tour) => (
      <TourCard
        tour={{ ...tour, order: step.order, count: STEPS, next: onNext ?? tour.next }}
        title={title}
      >
        {text}
      </TourCard>
    )}
  >
    {children}
  </TourStep>
);

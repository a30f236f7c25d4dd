import type { ReactElement, ReactNode } from 'react';
import { TourCard } from '@/ui-kit/Tour/TourCard';
import { TourStep } from '@/ui-kit/Tour/TourStep';
import type { TourStepOptions } from '@/ui-kit/Tour/tour';

export const ASSISTANT_TOUR = 'assistant';

/**
 * Total number of steps. A constant, because the first step is on the main page and the others in
 * the panel, so that they are never mounted together.
 */
const STEP_COUNT = 5;

interface GuideStepProps extends Omit<TourStepOptions, 'group' | 'card'> {
  title: string;
  /** Additional text below the title. */
  text?: ReactNode;
  /** Continues the tour if the next step isn't on the screen yet. */
  onNext?: () => void;
  children: ReactElement;
}

/** Step of the tour that introduces the assistant to new users. */
export const GuideStep = ({ title, text, onNext, children, ...step }: GuideStepProps) => (
  <TourStep
    {...step}
    group={ASSISTANT_TOUR}
    card={(tour) => (
      <TourCard
        tour={{ ...tour, order: step.order, count: STEP_COUNT, next: onNext ?? tour.next }}
        title={title}
      >
        {text}
      </TourCard>
    )}
  >
    {children}
  </TourStep>
);

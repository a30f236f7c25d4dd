import { useEffect, useEffectEvent, useRef } from 'react';
import { useStore } from 'zustand';
import { type MainTab, queueIntroduction } from '@/navigation';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { openOverlayCount } from '@/ui-kit/overlays/openOverlayCount';
import { tourStore } from '@/ui-kit/Tour/tour';
import { AssistantMark } from '../AssistantMark';
import { ASSISTANT_TOUR, GuideStep } from '../guide/GuideStep';
import { continueTourInPanel, hasSeenGuide, showEntryStep } from '../guide/guide';
import { openAssistant } from '../panel/openAssistant';
import { useEntryPlace } from './useEntryPlace';
import { useFuturesGreeting } from './useFuturesGreeting';
import './entry.css';

/** Time for the main page to settle before the tour starts. */
const TOUR_DELAY_MS = 500;

interface AssistantEntryProps {
  /** Tab page that is displayed. */
  tab: MainTab;
}

/**
 * Button at the edge of the main page that opens the assistant. Hidden while a sheet or dialog is
 * open.
 */
export function AssistantEntry({ tab }: AssistantEntryProps) {
  const t = useText();
  const button = useRef<HTMLButtonElement>(null);
  const isTourTarget = useStore(
    tourStore,
    ({ running }) => running?.group === ASSISTANT_TOUR && running.order === 1,
  );
  const isCovered = useStore(openOverlayCount) > 0 && !isTourTarget;
  const { buttonProps, handlers, isTap } = useEntryPlace({
    entry: button,
    tab,
    isCovered,
    isTourTarget,
  });
  useFuturesGreeting(tab === 'futures');

  const isSignedIn = useIsSignedIn();
  const startTour = useEffectEvent(async () => {
    if (!hasSeenGuide.get() && (await showEntryStep()))
      await openAssistant({ from: button, isGuided: true });
  });
  useEffect(() => {
    if (!isSignedIn || hasSeenGuide.get()) return;
    let isCancelled = false;
    const timer = setTimeout(
      () => void queueIntroduction(async () => isCancelled || startTour()),
      TOUR_DELAY_MS,
    );
    return () => {
      isCancelled = true;
      clearTimeout(timer);
    };
  }, [isSignedIn]);

  const entry = (
    <button
      ref={button}
      type="button"
      hidden={isCovered}
      aria-label="Tembix AI"
      onClick={() => isTap() && void openAssistant({ from: button })}
      className="assistant-entry"
      {...buttonProps}
      {...handlers}
    >
      <AssistantMark size={32} />
    </button>
  );
  if (isCovered) return entry;
  return (
    <GuideStep
      order={1}
      side="top"
      radius={8}
      gap={6}
      title={t('ai_guidStep1Title')}
      onNext={continueTourInPanel}
      onTargetTap={continueTourInPanel}
    >
      {entry}
    </GuideStep>
  );
}

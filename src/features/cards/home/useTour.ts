import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { identityRecordsQuery } from '@/data/identity';
import { withTimeout } from '@/lib/withTimeout';
import { queueIntroduction } from '@/navigation';
import { MAX_CACHED_AGE_MS } from '@/net/http';
import { onSessionEnd, useIsSignedIn } from '@/session';
import { showTour } from '@/ui-kit/Tour/tour';
import { CARD_TOUR } from '@/views/cards';
import { fetchHasVisitedCards } from './fetchHasVisitedCards';

/**
 * Whether the tour has yet to be shown. Stored outside React, because the exchange reports a first
 * visit only once.
 */
const isDue = createStore<boolean>(() => false);
onSessionEnd(() => isDue.setState(false, true));

/** Delay before the tour, so that the page has stopped moving. */
const TOUR_DELAY_MS = 1000;
const IDENTITY_TIMEOUT_MS = 3000;

/**
 * Shows a tour on the first visit, unless the user has a card. Returns whether the tour is due or
 * running. The page then shows the introduction behind it.
 */
export function useTour(hasNoCard: boolean, onEnd: () => unknown): boolean {
  const isTouring = useStore(isDue) && hasNoCard;
  const client = useQueryClient();
  const isSignedIn = useIsSignedIn();
  const end = useEffectEvent(() => {
    isDue.setState(false, true);
    onEnd();
  });

  useEffect(() => {
    if (!isSignedIn || isDue.getState()) return;
    // Not aborted when the user leaves the page: the exchange has already counted the visit.
    void fetchHasVisitedCards().then((hasVisited) => {
      if (hasVisited === false) isDue.setState(true, true);
    });
  }, [isSignedIn]);

  useEffect(() => {
    if (!isTouring) return;
    let isCancelled = false;
    const guide = async () => {
      // Load this first: it decides whether the tour has a step about the identity verification,
      // and where the other steps are on the page.
      const identity = client.fetchQuery({ ...identityRecordsQuery, staleTime: MAX_CACHED_AGE_MS });
      await withTimeout(identity, IDENTITY_TIMEOUT_MS).catch(() => {});
      if (!isCancelled) await showTour(CARD_TOUR);
      if (!isCancelled) end();
    };
    const timer = setTimeout(() => void queueIntroduction(guide), TOUR_DELAY_MS);
    return () => {
      isCancelled = true;
      clearTimeout(timer);
    };
  }, [isTouring, client]);
  return isTouring;
}

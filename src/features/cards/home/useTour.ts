import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { identityRecordsQuery } from '@/data/identity';
import { withinTime } from '@/lib/withinTime';
import { introduceInTurn } from '@/navigation';
import { RECENT_MS } from '@/net/http';
import { onSignedIn, useIsSignedIn } from '@/session';
import { showTour } from '@/ui-kit/Tour/tour';
import { CARD_TOUR } from '@/views/cards';
import { fetchHasVisited } from '../queries';

/** Whether the user has yet to be led around. The exchange tells of a first visit only once. */
const isDue = createStore<boolean>(() => false);
onSignedIn(() => () => isDue.setState(false, true));

/** The page comes to rest first. */
const PAUSE_MS = 1000;
const PATIENCE_MS = 3000;

/** Leads newcomers around, once; true as long as the page stands still for that. Whoever has a card looks for it. */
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
    const leaving = new AbortController();
    void fetchHasVisited(leaving.signal).then((hasVisited) => {
      if (hasVisited === false) isDue.setState(true, true);
    });
    return () => leaving.abort();
  }, [isSignedIn]);

  useEffect(() => {
    if (!isTouring) return;
    let isLeft = false;
    const guide = async () => {
      // It decides whether there is a step about that, and moves the others.
      const identity = client.fetchQuery({ ...identityRecordsQuery, staleTime: RECENT_MS });
      await withinTime(identity, PATIENCE_MS).catch(() => {});
      if (!isLeft) await showTour(CARD_TOUR);
      if (!isLeft) end();
    };
    const timer = setTimeout(() => void introduceInTurn(guide), PAUSE_MS);
    return () => {
      isLeft = true;
      clearTimeout(timer);
    };
  }, [isTouring, client]);
  return isTouring;
}

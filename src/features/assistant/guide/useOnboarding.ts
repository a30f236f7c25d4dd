import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent } from 'react';
import { currentSession, useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { showTour } from '@/ui-kit/Tour/tour';
import { addNote, awaitLoadedChat } from '../chat/chats';
import { scheduleFirstAnalysis, startFirstAnalysis } from './firstAnalysis';
import { ASSISTANT_TOUR } from './GuideStep';
import { isWelcomeDue } from './guide';

/** Time for the panel to finish opening, before the tour points at something in it. */
const PANEL_OPENING_MS = 400;

/** Shows new users the rest of the tour and a welcome message, then starts the first analysis. */
export function useOnboarding(isGuided: boolean) {
  const t = useText();
  const client = useQueryClient();
  const isSignedIn = useIsSignedIn();

  const greet = useEffectEvent((key: string) => {
    if (!isWelcomeDue.getState()) return;
    isWelcomeDue.setState(false, true);
    const { nickName, nickname, email } = currentSession().user ?? {};
    const userName = nickName || nickname || email || '';
    addNote(key, { kind: 'welcome', text: t('ai_aiWelcomeMessage', { userName }) });
    scheduleFirstAnalysis();
  });

  useEffect(() => {
    if (!isSignedIn) return;
    const closing = new AbortController();
    let isTouring = false;
    const begin = async () => {
      await new Promise((resolve) => setTimeout(resolve, PANEL_OPENING_MS));
      isTouring = isGuided && !closing.signal.aborted;
      if (isTouring) await showTour(ASSISTANT_TOUR);
      isTouring = false;
      const chat = await awaitLoadedChat();
      if (closing.signal.aborted || !chat) return;
      greet(chat.key);
      await startFirstAnalysis(client);
    };
    void begin();
    return () => {
      closing.abort();
      // If the user closes the panel during the tour, the welcome message is skipped.
      if (isTouring) isWelcomeDue.setState(false, true);
    };
  }, [isSignedIn, isGuided, client]);
}

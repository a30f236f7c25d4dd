import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent } from 'react';
import { currentSession, useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { showTour } from '@/ui-kit/Tour/tour';
import { addNote, chatIsLoaded } from '../chat/chats';
import { analyseFirst, promiseAnalysis } from './firstAnalysis';
import { GUIDE } from './GuideStep';
import { isWelcomeDue } from './guide';

/** The panel comes to rest before something on it is pointed at. */
const OPENING_MS = 400;

/** For newcomers: the rest of the tour, a welcome, then an analysis that begins by itself. */
export function useFirstTime(isGuided: boolean) {
  const t = useText();
  const client = useQueryClient();
  const isSignedIn = useIsSignedIn();

  const greet = useEffectEvent((key: string) => {
    if (!isWelcomeDue.getState()) return;
    isWelcomeDue.setState(false, true);
    const { nickName, nickname, email } = currentSession().user ?? {};
    const userName = nickName || nickname || email || '';
    addNote(key, { kind: 'welcome', text: t('ai_aiWelcomeMessage', { userName }) });
    promiseAnalysis();
  });

  useEffect(() => {
    if (!isSignedIn) return;
    const closing = new AbortController();
    let isTouring = false;
    const begin = async () => {
      await new Promise((resolve) => setTimeout(resolve, OPENING_MS));
      isTouring = isGuided && !closing.signal.aborted;
      if (isTouring) await showTour(GUIDE);
      isTouring = false;
      const chat = await chatIsLoaded();
      if (closing.signal.aborted || !chat) return;
      greet(chat.key);
      await analyseFirst(client);
    };
    void begin();
    return () => {
      closing.abort();
      // Who closes the tour with the panel has had enough.
      if (isTouring) isWelcomeDue.setState(false, true);
    };
  }, [isSignedIn, isGuided, client]);
}

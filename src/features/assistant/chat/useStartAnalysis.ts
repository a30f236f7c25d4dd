import { useQueryClient } from '@tanstack/react-query';
import { useText } from '@/texts';
import { analysisTexts } from '../analyses';
import type { Analysis } from '../cards/ResultCard';
import { addNote, chats, shownChat } from './chats';
import { emptyPageFor } from './emptyPage';
import { findObstacle } from './obstacles';
import { addTurn } from './runChat';

/**
 * `const start = useStartAnalysis(); await start('ACCOUNT_HEALTH_SCAN')`. Who can't have it yet reads why.
 * Answers whether anything has come of it.
 */
export function useStartAnalysis() {
  const client = useQueryClient();
  const t = useText();
  return async (analysis: Analysis): Promise<boolean> => {
    const chat = shownChat();
    if (!chat) return false;
    const isStillShown = () => chats.getState().shown === chat.key;
    const obstacle = await findObstacle(client, analysis);
    if (!isStillShown()) return false;
    if (obstacle) addNote(chat.key, { kind: obstacle, analysis });
    else {
      const page = await emptyPageFor(chat);
      addTurn(page.key, { question: t(analysisTexts[analysis].title), analysis });
    }
    return true;
  };
}

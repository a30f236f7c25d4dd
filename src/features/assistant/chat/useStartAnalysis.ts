import { useQueryClient } from '@tanstack/react-query';
import { useText } from '@/texts';
import { ANALYSES, type Analysis } from '../analyses';
import { type ChatView, isOnItsWay } from './ChatView';
import { addNote, changeChat, chats, shownChat } from './chats';
import { emptyPageFor } from './emptyPage';
import { findObstacle } from './obstacles';
import { addTurn } from './runChat';

const isComing = ({ turns }: ChatView, analysis: Analysis) =>
  turns.some((turn) => turn.analysis === analysis && isOnItsWay(turn));

/**
 * `const start = useStartAnalysis(); await start('ACCOUNT_HEALTH_SCAN')`. Who can't have it yet reads why.
 * Answers whether anything has come of it.
 */
export function useStartAnalysis() {
  const client = useQueryClient();
  const t = useText();
  return async (analysis: Analysis): Promise<boolean> => {
    const chat = shownChat();
    // Another tap, before anything has come of the first.
    if (!chat || chat.preparing || isComing(chat, analysis)) return false;
    const prepare = (preparing: Analysis | null) => changeChat(chat.key, () => ({ preparing }));
    const isStillShown = () => chats.getState().shown === chat.key;
    prepare(analysis);
    try {
      const obstacle = await findObstacle(client, analysis);
      if (!isStillShown()) return false;
      if (obstacle) addNote(chat.key, { kind: obstacle, analysis });
      else {
        const page = await emptyPageFor(chat);
        addTurn(page.key, { question: t(ANALYSES[analysis].title), analysis });
      }
      return true;
    } finally {
      prepare(null);
    }
  };
}

import { useQueryClient } from '@tanstack/react-query';
import { useText } from '@/texts';
import { ANALYSES, type Analysis } from '../analyses';
import { type ChatView, isOnItsWay } from './ChatView';
import { addNote, changeChat, chats, shownChat } from './chats';
import { emptyPageFor } from './emptyPage';
import { findMissingAccount, findObstacle } from './obstacles';
import { addTurn } from './runChat';

const isComing = ({ turns }: ChatView, analysis: Analysis) =>
  turns.some((turn) => turn.analysis === analysis && isOnItsWay(turn));

/**
 * `const start = useStartAnalysis(); await start('ACCOUNT_HEALTH_SCAN')`. Who can't have it yet reads why.
 * Answers whether anything has come of it. `isNextStep`: an answer leads on to it, and it comes below that.
 */
export function useStartAnalysis({ isNextStep = false } = {}) {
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
      const obstacle = isNextStep
        ? findMissingAccount(analysis)
        : await findObstacle(client, analysis);
      if (!isStillShown()) return false;
      if (obstacle) addNote(chat.key, { kind: obstacle, analysis });
      else {
        const page = isNextStep ? chat : await emptyPageFor(chat);
        addTurn(page.key, { question: t(ANALYSES[analysis].title), analysis });
      }
      return true;
    } finally {
      prepare(null);
    }
  };
}

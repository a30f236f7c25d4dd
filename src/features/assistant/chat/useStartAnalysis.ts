import { useQueryClient } from '@tanstack/react-query';
import { useText } from '@/texts';
import { ANALYSES, type Analysis } from '../analyses';
import { type ChatState, isTurnPending } from './ChatState';
import { addNote, changeChat, chats, displayedChat } from './chats';
import { ensureEmptyChat } from './emptyChat';
import { findAccountProblem, findAnalysisProblem } from './findAnalysisProblem';
import { addTurn } from './runChat';

const isAnalysisPending = ({ turns }: ChatState, analysis: Analysis) =>
  turns.some((turn) => turn.analysis === analysis && isTurnPending(turn));

/**
 * Returns a function that starts an analysis, or shows a note if it can't start yet. It resolves to
 * false if it did neither. `isNextStep`: the user starts the analysis from an answer, and it
 * appears below that instead of on an empty chat.
 */
export function useStartAnalysis({ isNextStep = false } = {}) {
  const client = useQueryClient();
  const t = useText();
  return async (analysis: Analysis): Promise<boolean> => {
    const chat = displayedChat();
    // A double tap, or the analysis is still running.
    if (!chat || chat.preparing || isAnalysisPending(chat, analysis)) return false;
    const setPreparing = (preparing: Analysis | null) =>
      changeChat(chat.key, () => ({ preparing }));
    const isStillDisplayed = () => chats.getState().displayedKey === chat.key;
    setPreparing(analysis);
    try {
      const problem = isNextStep
        ? findAccountProblem(analysis)
        : await findAnalysisProblem(client, analysis);
      if (!isStillDisplayed()) return false;
      if (problem) addNote(chat.key, { kind: problem, analysis });
      else {
        const targetChat = isNextStep ? chat : await ensureEmptyChat(chat);
        addTurn(targetChat.key, { question: t(ANALYSES[analysis].title), analysis });
      }
      return true;
    } finally {
      setPreparing(null);
    }
  };
}

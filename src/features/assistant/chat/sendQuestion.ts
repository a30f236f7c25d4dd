import { isUndecided, mayHaveReachedExchange, RequestError, serverNowMs } from '@/net/http';
import { detectUnsentRequest } from '@/net/networkMonitor';
import { describeError, log } from '@/platform/log';
import { l10nTranslate } from '@/texts';
import { makeCard } from '../cards/makeCard';
import type { ResultCard } from '../cards/ResultCard';
import { latestMessageId, type Turn } from './ChatState';
import { changeChat, changeTurn, findChat } from './chats';
import { readAnalysis, readTime } from './Message';
import { type ChatEvent, streamAnswer, textIn } from './streamAnswer';

/** Words arrive faster than a slow phone can render them. */
const UPDATE_INTERVAL_MS = 50;

/**
 * Collects streamed text, and passes on what has arrived so far at most once per
 * `UPDATE_INTERVAL_MS`. `finish` stops that and returns the complete text.
 */
function collectText(onText: (text: string) => void) {
  let text = '';
  let timer: ReturnType<typeof setTimeout> | undefined;
  return {
    add(addition: string) {
      text += addition;
      timer ??= setTimeout(() => {
        timer = undefined;
        onText(text);
      }, UPDATE_INTERVAL_MS);
    },
    finish() {
      clearTimeout(timer);
      return text;
    },
  };
}

const finalFailure = (text: string): Partial<Turn> => ({
  state: 'failed',
  failure: { text: text || l10nTranslate('ai_serviceError'), isFinal: true },
});

/**
 * Returns the changes that mark a question as failed because it hasn't reached the exchange. The
 * user can then send it again.
 */
export const retryableFailure = (text = l10nTranslate('ai_connectionLost')) =>
  ({ state: 'failed', failure: { text, isFinal: false } }) as const;

/** Feature for the exchange's own use. Its results aren't displayed. */
const FEATURE_WITHOUT_CARD = 'DISCIPLINE_SHIELD';

function cardIn(event: ChatEvent, key: string, { analysis }: Turn): ResultCard | null {
  const { feature, card, ctime } = event.data;
  if (feature === FEATURE_WITHOUT_CARD) return null;
  const cardAnalysis = readAnalysis(feature) ?? analysis;
  const sessionId = findChat(key)?.sessionId ?? null;
  const writtenAt = readTime(ctime) ?? serverNowMs();
  return (
    cardAnalysis &&
    makeCard(card, { analysis: cardAnalysis, sessionId, writtenAt, reply: textIn(event, 'reply') })
  );
}

/**
 * Sends a question and adds the streamed answer to the conversation. Afterwards the turn is
 * `answered`, `failed`, or `lost` if the answer must be searched for (see `recoverAnswer`).
 */
export async function sendQuestion(key: string, turn: Turn): Promise<void> {
  const chat = findChat(key);
  if (!chat) return;
  const { id, question, analysis, isByItself } = turn;
  const { sessionId } = chat;
  const answerText = collectText((text) => changeTurn(key, id, { answer: text }));
  const after = chat.status === 'ready' ? latestMessageId(chat.messages) : null;
  changeTurn(key, id, { state: 'asked', after });

  async function receiveAnswer(): Promise<Partial<Turn>> {
    let card: ResultCard | null = null;
    for await (const event of streamAnswer({ question, analysis, isByItself, sessionId })) {
      const newSessionId = textIn(event, 'sessionId');
      if (newSessionId) changeChat(key, () => ({ sessionId: newSessionId }));
      if (event.type === 'chunk' && !analysis) answerText.add(textIn(event, 'content'));
      if (event.type === 'structured') card = cardIn(event, key, turn) ?? card;
      if (event.type === 'error') return finalFailure(textIn(event, 'message'));
      if (event.type === 'done') break;
    }
    // The exchange may end the stream without a `done` event.
    return { card, state: card || answerText.finish() ? 'answered' : 'lost' };
  }
  const wasNeverSent = detectUnsentRequest();
  const outcome = await receiveAnswer().catch((error): Partial<Turn> => {
    if (wasNeverSent()) return retryableFailure();
    if (error instanceof RequestError && !mayHaveReachedExchange(error)) {
      return isUndecided(error) ? retryableFailure(error.msg) : finalFailure(error.msg);
    }
    log.warning(`Receiving the assistant's response failed: ${describeError(error)}`);
    return { state: 'lost' };
  });
  changeTurn(key, id, { answer: answerText.finish(), ...outcome });
}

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
const PAUSE_MS = 50;

/**
 * Collects streamed text, and passes on what has arrived so far at most once per `PAUSE_MS`.
 * `whole` stops that and returns the complete text.
 */
function inSteps(tell: (text: string) => void) {
  let text = '';
  let timer: ReturnType<typeof setTimeout> | undefined;
  return {
    add(more: string) {
      text += more;
      timer ??= setTimeout(() => {
        timer = undefined;
        tell(text);
      }, PAUSE_MS);
    },
    whole() {
      clearTimeout(timer);
      return text;
    },
  };
}

const refused = (text: string): Partial<Turn> => ({
  state: 'failed',
  failure: { text: text || l10nTranslate('ai_serviceError'), isFinal: true },
});

/**
 * Marks a question that hasn't reached the exchange as failed, so that the user can send it again.
 */
export const retryableFailure = (text = l10nTranslate('ai_connectionLost')) =>
  ({ state: 'failed', failure: { text, isFinal: false } }) as const;

/** Feature for the exchange's own use. Its results aren't displayed. */
const WITHOUT_CARD = 'DISCIPLINE_SHIELD';

function cardIn(event: ChatEvent, key: string, { analysis }: Turn): ResultCard | null {
  const { feature, card, ctime } = event.data;
  if (feature === WITHOUT_CARD) return null;
  const of = readAnalysis(feature) ?? analysis;
  const sessionId = findChat(key)?.sessionId ?? null;
  const writtenAt = readTime(ctime) ?? serverNowMs();
  return (
    of && makeCard(card, { analysis: of, sessionId, writtenAt, reply: textIn(event, 'reply') })
  );
}

/**
 * Sends a question and adds the streamed answer to the conversation. Afterwards the turn is
 * `answered`, `failed`, or `lost` if the answer must be searched for (see `recoverAnswer`).
 */
export async function ask(key: string, turn: Turn): Promise<void> {
  const view = findChat(key);
  if (!view) return;
  const { id, question, analysis, isByItself } = turn;
  const { sessionId } = view;
  const answer = inSteps((text) => changeTurn(key, id, { answer: text }));
  const after = view.status === 'ready' ? latestMessageId(view.messages) : null;
  changeTurn(key, id, { state: 'asked', after });

  async function listen(): Promise<Partial<Turn>> {
    let card: ResultCard | null = null;
    for await (const event of streamAnswer({ question, analysis, isByItself, sessionId })) {
      const named = textIn(event, 'sessionId');
      if (named) changeChat(key, () => ({ sessionId: named }));
      if (event.type === 'chunk' && !analysis) answer.add(textIn(event, 'content'));
      if (event.type === 'structured') card = cardIn(event, key, turn) ?? card;
      if (event.type === 'error') return refused(textIn(event, 'message'));
      if (event.type === 'done') break;
    }
    // The exchange may end the stream without a `done` event.
    return { card, state: card || answer.whole() ? 'answered' : 'lost' };
  }
  const hasNeverLeft = detectUnsentRequest();
  const outcome = await listen().catch((error): Partial<Turn> => {
    if (hasNeverLeft()) return retryableFailure();
    if (error instanceof RequestError && !mayHaveReachedExchange(error)) {
      return isUndecided(error) ? retryableFailure(error.msg) : refused(error.msg);
    }
    log.warning(`Receiving the assistant's response failed: ${describeError(error)}`);
    return { state: 'lost' };
  });
  changeTurn(key, id, { answer: answer.whole(), ...outcome });
}

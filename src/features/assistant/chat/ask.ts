import { isUnanswered, mayHaveArrived, RequestError, serverNowMs } from '@/net/http';
import { watchLeaving } from '@/net/networkMonitor';
import { errorText, log } from '@/platform/log';
import { l10nTranslate } from '@/texts';
import { makeCard } from '../cards/makeCard';
import type { ResultCard } from '../cards/ResultCard';
import { latestOf, type Turn } from './ChatView';
import { changeChat, changeTurn, findChat } from './chats';
import { readAnalysis, readTime } from './Message';
import { type ChatEvent, openChat, textIn } from './openChat';

/** Words come faster than a slow phone draws them. */
const PAUSE_MS = 50;

/** Tells a text that grows a few times a second, and a last time when it is `whole`. */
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

/** For a question that hasn't reached the exchange: it can be sent again. */
export const notAsked = (text = l10nTranslate('ai_connectionLost')) =>
  ({ state: 'failed', failure: { text, isFinal: false } }) as const;

/** Of the exchange's own use: nothing of it is shown. */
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
 * Sends a question and takes over what comes. Afterwards it is answered or refused, or what has become
 * of it has to be looked for.
 */
export async function ask(key: string, turn: Turn): Promise<void> {
  const view = findChat(key);
  if (!view) return;
  const { id, question, analysis, isByItself } = turn;
  const { sessionId } = view;
  const answer = inSteps((text) => changeTurn(key, id, { answer: text }));
  const after = view.status === 'ready' ? latestOf(view.messages) : null;
  changeTurn(key, id, { state: 'asked', after });

  async function listen(): Promise<Partial<Turn>> {
    let card: ResultCard | null = null;
    for await (const event of openChat({ question, analysis, isByItself, sessionId })) {
      const named = textIn(event, 'sessionId');
      if (named) changeChat(key, () => ({ sessionId: named }));
      if (event.type === 'chunk' && !analysis) answer.add(textIn(event, 'content'));
      if (event.type === 'structured') card = cardIn(event, key, turn) ?? card;
      if (event.type === 'error') return refused(textIn(event, 'message'));
      if (event.type === 'done') break;
    }
    // Not every exchange says that it is done before it ends the stream.
    return { card, state: card || answer.whole() ? 'answered' : 'lost' };
  }
  const hasNeverLeft = watchLeaving();
  const outcome = await listen().catch((error): Partial<Turn> => {
    if (hasNeverLeft()) return notAsked();
    if (error instanceof RequestError && !mayHaveArrived(error)) {
      return isUnanswered(error) ? notAsked(error.msg) : refused(error.msg);
    }
    log.warning(`the assistant's answer broke off: ${errorText(error)}`);
    return { state: 'lost' };
  });
  changeTurn(key, id, { answer: answer.whole(), ...outcome });
}

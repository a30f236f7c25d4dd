import { createParser } from 'eventsource-parser';
import { anything, dictionary, parseJson, text, textOrNull } from '@/lib/read';
import { openStream } from '@/net/http';
import type { Analysis } from '../analyses';

export interface ChatRequest {
  /** For an analysis its title. */
  readonly question: string;
  readonly analysis: Analysis | null;
  /** The app asks, not the user. */
  readonly isByItself: boolean;
  /** The conversation that it continues; without one it begins its own. */
  readonly sessionId: string | null;
}

export interface ChatEvent {
  /** "session", "chunk", "structured", "done", "error", and others that say how it gets on. */
  readonly type: string;
  readonly data: Readonly<Record<string, unknown>>;
}

/** The name beside the data counts before the one within it. */
function readEvent(name: string | undefined, sent: string): ChatEvent {
  try {
    const data = dictionary(anything)(parseJson(sent));
    return { type: name ?? text(data.type), data };
  } catch {
    return { type: 'unknown', data: {} };
  }
}

/** Asks the assistant; what it says comes while it is being written. */
export async function* openChat(request: ChatRequest): AsyncGenerator<ChatEvent, void, undefined> {
  const { question, analysis, isByItself, sessionId } = request;
  const come: ChatEvent[] = [];
  const parser = createParser({
    onEvent: ({ event, data }) => void (data && come.push(readEvent(event, data))),
  });
  const answer = openStream('/spot/api/agent/api/v1/agent/chat/stream', {
    headers: { accept: 'text/event-stream' },
    body: {
      interactionMode: analysis ? 'FEATURE' : 'FREE_CHAT',
      isSystemTrigger: isByItself,
      ...(sessionId && { sessionId }),
      ...(analysis && { feature: analysis }),
      message: question,
    },
  });
  for await (const piece of answer) {
    parser.feed(piece);
    yield* come.splice(0);
  }
}

export const textIn = ({ data }: ChatEvent, name: string): string => textOrNull(data[name]) ?? '';

import { createParser } from 'eventsource-parser';
import { anything, dictionary, parseJson, text, textOrNull } from '@/lib/read';
import { streamResponse } from '@/net/http';
import type { Analysis } from '../analyses';

export interface ChatRequest {
  /** For an analysis, its title. */
  readonly question: string;
  readonly analysis: Analysis | null;
  /** Whether the app sends the question automatically. */
  readonly isByItself: boolean;
  /** Conversation to continue. Null starts a new one. */
  readonly sessionId: string | null;
}

export interface ChatEvent {
  /** `session`, `chunk`, `structured`, `done` or `error`. Other types only report progress. */
  readonly type: string;
  readonly data: Readonly<Record<string, unknown>>;
}

/** The event's own name takes precedence over the `type` in its data. */
function readEvent(name: string | undefined, json: string): ChatEvent {
  try {
    const data = dictionary(anything)(parseJson(json));
    return { type: name ?? text(data.type), data };
  } catch {
    return { type: 'unknown', data: {} };
  }
}

/** Sends a question to the assistant, and yields the events of the streamed response. */
export async function* streamAnswer(
  request: ChatRequest,
): AsyncGenerator<ChatEvent, void, undefined> {
  const { question, analysis, isByItself, sessionId } = request;
  const events: ChatEvent[] = [];
  const parser = createParser({
    onEvent: ({ event, data }) => void (data && events.push(readEvent(event, data))),
  });
  const response = streamResponse('/spot/api/agent/api/v1/agent/chat/stream', {
    headers: { accept: 'text/event-stream' },
    body: {
      interactionMode: analysis ? 'FEATURE' : 'FREE_CHAT',
      isSystemTrigger: isByItself,
      ...(sessionId && { sessionId }),
      ...(analysis && { feature: analysis }),
      message: question,
    },
  });
  for await (const chunk of response) {
    parser.feed(chunk);
    yield* events.splice(0);
  }
}

export const textIn = ({ data }: ChatEvent, name: string): string => textOrNull(data[name]) ?? '';

import { fetchAnywhere } from '@/platform/fetchAnywhere';
import { errorText, log } from '@/platform/log';
import { routingPort } from './ports';
import { TOKEN_HEADER } from './requestHeaders';

export interface Outgoing {
  readonly method: string;
  readonly address: string;
  readonly headers: Readonly<Record<string, string>>;
  readonly body: string | FormData | null;
  /** How long nothing may come before the request counts as failed. */
  readonly patience: number;
  /** See `RequestOptions`. */
  readonly isChange: boolean;
}

export interface Answer {
  readonly status: number;
  readonly text: string;
}

type Signals = readonly (AbortSignal | undefined)[];

export const isCancelled = (signals: Signals) => signals.some((signal) => signal?.aborted);

/** Ends a request with any of its signals (older phones lack AbortSignal.any) or when time is up. */
class Leash {
  private readonly controller = new AbortController();
  private readonly cancel = () => this.controller.abort();
  private timer: ReturnType<typeof setTimeout> | undefined;
  readonly signal = this.controller.signal;

  constructor(
    private readonly signals: Signals,
    private readonly patience: number,
  ) {
    for (const signal of signals) signal?.addEventListener('abort', this.cancel);
    if (isCancelled(signals)) this.cancel();
    this.extend();
  }

  extend() {
    this.endTimer();
    this.timer = setTimeout(() => {
      this.controller.abort(new Error(`nothing came for ${this.patience / 1000} seconds`));
    }, this.patience);
  }

  endTimer() {
    clearTimeout(this.timer);
  }

  release() {
    this.endTimer();
    for (const signal of this.signals) signal?.removeEventListener('abort', this.cancel);
  }
}

/**
 * A token is for the exchange alone, so it follows no redirect; and what a cache has kept may be for
 * the last user. Only a GET is answered by one, and only there is `cache` set: with it, browsers ask
 * the exchange for leave again before every request.
 */
function privacyOf({ method, headers }: Outgoing): RequestInit {
  if (!headers[TOKEN_HEADER]) return {};
  return { redirect: 'error', ...(method === 'GET' && { cache: 'no-store' }) };
}

function send(outgoing: Outgoing, { signal }: Leash) {
  const { address, method, headers, body, isChange } = outgoing;
  return fetchAnywhere(address, {
    method,
    headers,
    body,
    signal,
    isChange,
    ...privacyOf(outgoing),
  });
}

/** A large answer over a slow line is fine as long as it keeps coming. */
async function* readPieces(response: Response, leash: Leash): AsyncGenerator<string, void> {
  const reader = response.body?.getReader();
  const decoder = new TextDecoder();
  try {
    for (;;) {
      leash.extend();
      const piece = await reader?.read();
      if (!piece || piece.done) return yield decoder.decode();
      yield decoder.decode(piece.value, { stream: true });
    }
  } finally {
    leash.release();
    // Whoever stops reading wants no more of it.
    reader?.cancel().catch(() => {});
  }
}

export async function joined(pieces: AsyncIterable<string>): Promise<string> {
  let text = '';
  for await (const piece of pieces) text += piece;
  return text;
}

function reportFailure({ address }: Outgoing, signals: Signals, error: unknown) {
  if (isCancelled(signals)) return;
  log.warning(`no answer: ${new URL(address).pathname} ${errorText(error)}`);
  routingPort().reportFailure(address);
}

/** The whole answer; null when none came, and nobody knows whether the request has arrived. */
export async function fetchAnswer(
  outgoing: Outgoing,
  signals: Signals,
): Promise<Answer | 'neverLeft' | null> {
  const leash = new Leash(signals, outgoing.patience);
  try {
    const response = await send(outgoing, leash);
    const text = await joined(readPieces(response, leash));
    return { status: response.status, text };
  } catch (error) {
    reportFailure(outgoing, signals, error);
    return (error as { readonly neverLeft?: boolean }).neverLeft ? 'neverLeft' : null;
  } finally {
    leash.release();
  }
}

/** An answer that has begun. The signals, and a long silence, end it at any time. */
export interface OpenAnswer {
  readonly status: number;
  readonly type: string;
  readonly pieces: AsyncIterable<string>;
}

export async function openAnswer(outgoing: Outgoing, signals: Signals): Promise<OpenAnswer> {
  const leash = new Leash(signals, outgoing.patience);
  try {
    const response = await send(outgoing, leash);
    const type = response.headers.get('content-type') ?? '';
    return { status: response.status, type, pieces: readPieces(response, leash) };
  } catch (error) {
    leash.release();
    reportFailure(outgoing, signals, error);
    throw error;
  }
}

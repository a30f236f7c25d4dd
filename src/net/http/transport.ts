import { fetchCrossOrigin } from '@/platform/fetchCrossOrigin';
import { describeError, log } from '@/platform/log';
import { failoverPort } from './ports';
import { TOKEN_HEADER } from './requestHeaders';

export interface OutgoingRequest {
  readonly method: string;
  readonly url: string;
  readonly headers: Readonly<Record<string, string>>;
  readonly body: string | FormData | null;
  /** Maximum time without any data before the request fails, in milliseconds. */
  readonly timeoutMs: number;
  /** See `SendOptions`. */
  readonly isChange: boolean;
}

export interface RawResponse {
  readonly status: number;
  readonly text: string;
}

type Signals = readonly (AbortSignal | undefined)[];

export const isCancelled = (signals: Signals) => signals.some((signal) => signal?.aborted);

/**
 * Cancels a request if one of its signals is aborted, or if no data arrives for too long. Older
 * phones lack `AbortSignal.any`.
 */
class RequestAborter {
  private readonly controller = new AbortController();
  private readonly cancel = () => this.controller.abort();
  private timer: ReturnType<typeof setTimeout> | undefined;
  readonly signal = this.controller.signal;

  constructor(
    private readonly signals: Signals,
    private readonly timeoutMs: number,
  ) {
    for (const signal of signals) signal?.addEventListener('abort', this.cancel);
    if (isCancelled(signals)) this.cancel();
    this.restartTimer();
  }

  restartTimer() {
    this.stopTimer();
    this.timer = setTimeout(() => {
      this.controller.abort(new Error(`No data received for ${this.timeoutMs / 1000} seconds`));
    }, this.timeoutMs);
  }

  stopTimer() {
    clearTimeout(this.timer);
  }

  release() {
    this.stopTimer();
    for (const signal of this.signals) signal?.removeEventListener('abort', this.cancel);
  }
}

/**
 * A request with a token follows no redirects, as no other host may receive the token. It also
 * bypasses the cache, which may contain data of the previous user. `cache` is set only for GET
 * requests, as others are never cached: with it, browsers repeat the CORS preflight before every
 * request.
 */
function privacyOptionsOf({ method, headers }: OutgoingRequest): RequestInit {
  if (!headers[TOKEN_HEADER]) return {};
  return { redirect: 'error', ...(method === 'GET' && { cache: 'no-store' }) };
}

function send(outgoing: OutgoingRequest, { signal }: RequestAborter) {
  const { url, method, headers, body, isChange } = outgoing;
  return fetchCrossOrigin(url, {
    method,
    headers,
    body,
    signal,
    isChange,
    ...privacyOptionsOf(outgoing),
  });
}

/** A large response on a slow connection may take any time, as long as data keeps arriving. */
async function* readPieces(
  response: Response,
  aborter: RequestAborter,
): AsyncGenerator<string, void> {
  const reader = response.body?.getReader();
  const decoder = new TextDecoder();
  try {
    for (;;) {
      aborter.restartTimer();
      const piece = await reader?.read();
      if (!piece || piece.done) return yield decoder.decode();
      yield decoder.decode(piece.value, { stream: true });
    }
  } finally {
    aborter.release();
    // Cancels the rest of the response if the caller has stopped reading.
    reader?.cancel().catch(() => {});
  }
}

export async function joinPieces(pieces: AsyncIterable<string>): Promise<string> {
  let text = '';
  for await (const piece of pieces) text += piece;
  return text;
}

function reportFailure({ url }: OutgoingRequest, signals: Signals, error: unknown) {
  if (isCancelled(signals)) return;
  log.warning(`Request without a response: ${new URL(url).pathname} ${describeError(error)}`);
  failoverPort().reportFailure(url);
}

/**
 * Sends a request and returns the whole response. Without one, returns `wasNeverSent` if nothing
 * was sent, and null if the request may have arrived.
 */
export async function sendRequest(
  outgoing: OutgoingRequest,
  signals: Signals,
): Promise<RawResponse | 'wasNeverSent' | null> {
  const aborter = new RequestAborter(signals, outgoing.timeoutMs);
  try {
    const response = await send(outgoing, aborter);
    const text = await joinPieces(readPieces(response, aborter));
    return { status: response.status, text };
  } catch (error) {
    reportFailure(outgoing, signals, error);
    return (error as { readonly wasNeverSent?: boolean }).wasNeverSent ? 'wasNeverSent' : null;
  } finally {
    aborter.release();
  }
}

/**
 * Response that is still arriving. It ends early if a signal is aborted, or if no data arrives for
 * too long.
 */
export interface StreamingResponse {
  readonly status: number;
  readonly contentType: string;
  readonly pieces: AsyncIterable<string>;
}

export async function openResponse(
  outgoing: OutgoingRequest,
  signals: Signals,
): Promise<StreamingResponse> {
  const aborter = new RequestAborter(signals, outgoing.timeoutMs);
  try {
    const response = await send(outgoing, aborter);
    const contentType = response.headers.get('content-type') ?? '';
    return {
      status: response.status,
      contentType,
      pieces: readPieces(response, aborter),
    };
  } catch (error) {
    aborter.release();
    reportFailure(outgoing, signals, error);
    throw error;
  }
}

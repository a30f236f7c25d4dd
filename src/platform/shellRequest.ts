import { base64Of, base64ToBytes } from '@/lib/text/bytes';
import { dataUrlOf } from './images/dataUrlOf';
import { describeError, log } from './log';
import { handleShellCalls, invokeShell } from './shellChannel';

const CHANNEL = 'com.raduvaza.request';

export interface ShellRequest extends RequestInit {
  /**
   * Whether to open a new connection, because an existing one may be dead. Has no effect in
   * browsers.
   */
  readonly needsNewConnection?: boolean;
  /**
   * Whether the request changes something at the exchange. It then doesn't wait for other requests,
   * and a failure tells whether it was ever sent.
   */
  readonly isChange?: boolean;
}

/** Each request receives `begin`, then `data`, then `end` or `fail`. */
interface ShellEvent {
  readonly id: string;
  readonly status?: number;
  readonly type?: string;
  /**
   * For `data`: bytes in Base64, because a character may be split between two pieces. For `fail`:
   * the reason.
   */
  readonly content?: string;
  /** For `fail`: whether the request was certainly not sent, and won't be. */
  readonly wasNeverSent?: boolean;
}

interface ResponseHandlers {
  begin(status: number, type: string): void;
  add(piece: Uint8Array): void;
  end(): void;
  fail(reason: unknown): void;
}

const requests = new Map<string, ResponseHandlers>();
let listening: Promise<void> | undefined;
let requestCount = 0;

const cancel = (id: string) =>
  invokeShell(CHANNEL, 'cancel', { id }).catch(() =>
    log.warning('Cancelling a request in the native shell failed'),
  );

function onEvent(event: string, args: unknown) {
  const { id, status = 0, type = '', content = '', wasNeverSent = false } = args as ShellEvent;
  const request = requests.get(id);
  const isLast = event === 'end' || event === 'fail';
  if (isLast) requests.delete(id);
  // The page that sent the request has been reloaded since.
  if (!request) return void (isLast || cancel(id));
  if (event === 'begin') request.begin(status, type);
  else if (event === 'data') request.add(base64ToBytes(content));
  else if (event === 'end') request.end();
  else request.fail(Object.assign(new TypeError(content), { wasNeverSent }));
}

/** Status codes for which a `Response` must not have a body, not even an empty one. */
const WITHOUT_BODY = [204, 205, 304];

function awaitResponse(id: string, signal: AbortSignal | null | undefined): Promise<Response> {
  return new Promise((resolve, reject) => {
    let bodyController: ReadableStreamDefaultController<Uint8Array> | undefined;
    const cancelRequest = () => void (requests.delete(id) && cancel(id));
    const body = new ReadableStream<Uint8Array>({
      start(controller) {
        bodyController = controller;
      },
      cancel: cancelRequest,
    });
    const fail = (reason: unknown) => {
      bodyController?.error(reason);
      reject(reason);
    };
    requests.set(id, {
      begin(status, type) {
        try {
          const headers = type ? { 'content-type': type } : {};
          const content = WITHOUT_BODY.includes(status) ? null : body;
          resolve(new Response(content, { status, headers }));
        } catch (error) {
          cancelRequest();
          fail(error);
        }
      },
      add: (piece) => bodyController?.enqueue(piece),
      end: () => bodyController?.close(),
      fail,
    });
    signal?.addEventListener('abort', () => {
      cancelRequest();
      fail(signal.reason);
    });
  });
}

const inQuotes = (name: string) => name.replaceAll('"', '%22').replace(/\r\n|\r|\n/g, '%0D%0A');

/** Encodes a form as browsers do. WebKit can't read a form with files back from a `Request`. */
function encodeForm(form: FormData): Blob {
  const boundary = `tembix${crypto.getRandomValues(new Uint32Array(4)).join('')}`;
  const parts = [...form].flatMap(([name, value]) => {
    const header = `--${boundary}\r\nContent-Disposition: form-data; name="${inQuotes(name)}"`;
    if (typeof value === 'string') return [header, '\r\n\r\n', value, '\r\n'];
    const type = value.type || 'application/octet-stream';
    const file = `; filename="${inQuotes(value.name)}"\r\nContent-Type: ${type}\r\n\r\n`;
    return [header, file, value, '\r\n'];
  });
  const type = `multipart/form-data; boundary=${boundary}`;
  return new Blob([...parts, `--${boundary}--\r\n`], { type });
}

/**
 * Returns the body in Base64. Text is converted without waiting: otherwise the phone could fall
 * asleep first, and send the order when it wakes up. Photos take longer, but delay nothing else.
 */
async function encodeBody(request: Request, body: BodyInit): Promise<string> {
  if (typeof body === 'string') return base64Of(new TextEncoder().encode(body));
  const dataUrl = await dataUrlOf(await request.blob());
  return dataUrl.slice(dataUrl.lastIndexOf(',') + 1);
}

/**
 * Maximum time from the tap until a request is sent. One second less than the request's timeout, so
 * that the caller still learns that it was never sent.
 */
const MAX_SEND_DELAY_MS = 14_000;

/**
 * Returns the latest time at which the request may be sent, based on its timestamp. This is the
 * time of the request or, for orders and other actions, of the user's tap. Returns false for
 * pictures, which have no timestamp, and for uploads of photos: they have no limit.
 */
function sendDeadline({ headers }: Request, body: BodyInit | null) {
  // The timestamp can be ahead of the clock: slightly for two actions in a row, and by a lot if the
  // phone's clock has been set back.
  const requestedAt = Math.min(Number(headers.get('timestamp')), Date.now());
  return (
    requestedAt > 0 &&
    !(body instanceof FormData) && { sendBefore: requestedAt + MAX_SEND_DELAY_MS }
  );
}

/**
 * Replaces `fetch` in the native shell, where a server doesn't have to allow the request (CORS). Of
 * the response headers only the content type is available.
 */
export async function fetchByShell(
  url: string,
  {
    signal,
    needsNewConnection = false,
    isChange = false,
    body: originalBody = null,
    ...rest
  }: ShellRequest,
): Promise<Response> {
  const body = originalBody instanceof FormData ? encodeForm(originalBody) : originalBody;
  const request = new Request(url, { ...rest, body });
  const call = {
    id: `${Date.now()}-${++requestCount}`,
    method: request.method,
    // Encoded as in a browser: iPhones reject URLs that contain spaces or Chinese characters.
    url: request.url,
    // Include the content type of the body, which names the boundary between the parts of an
    // upload.
    headers: Object.fromEntries(request.headers),
    ...(body && { body: await encodeBody(request, body) }),
    ...sendDeadline(request, originalBody),
    followsRedirects: request.redirect === 'follow',
    needsNewConnection,
    isChange,
  };
  listening ??= handleShellCalls(CHANNEL, onEvent);
  await listening;
  signal?.throwIfAborted();
  const response = awaitResponse(call.id, signal);
  invokeShell(CHANNEL, 'open', call).catch((error) =>
    onEvent('fail', { id: call.id, content: describeError(error) }),
  );
  return response;
}

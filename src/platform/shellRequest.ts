import { base64Of, bytesOfBase64 } from '@/lib/text/bytes';
import { dataUrlOf } from './images/dataUrlOf';
import { errorText, log } from './log';
import { answerShell, invokeShell } from './shellChannel';

const CHANNEL = 'com.raduvaza.request';

export interface ShellRequest extends RequestInit {
  /** It takes no connection that was kept, which may be dead by now. Browsers choose for themselves. */
  readonly isFresh?: boolean;
  /** It changes something: it waits for no other request, and hears whether it has ever left. */
  readonly isChange?: boolean;
}

/** One "begin", then "data", then "end" or "fail". */
interface ShellEvent {
  readonly id: string;
  readonly status?: number;
  readonly type?: string;
  /** Bytes in Base64, as a letter may lie on the border of two pieces; of "fail" the reason. */
  readonly content?: string;
  /** Of "fail": nothing of a change has got out, and nothing will. */
  readonly neverLeft?: boolean;
}

interface Awaited {
  begin(status: number, type: string): void;
  add(piece: Uint8Array): void;
  end(): void;
  fail(reason: unknown): void;
}

const requests = new Map<string, Awaited>();
let listening: Promise<void> | undefined;
let opened = 0;

const cancel = (id: string) =>
  invokeShell(CHANNEL, 'cancel', { id }).catch(() => log.warning('request: not cancelled'));

function onEvent(event: string, args: unknown) {
  const { id, status = 0, type = '', content = '', neverLeft = false } = args as ShellEvent;
  const request = requests.get(id);
  const isLast = event === 'end' || event === 'fail';
  if (isLast) requests.delete(id);
  // The page that asked has been loaded anew since.
  if (!request) return void (isLast || cancel(id));
  if (event === 'begin') request.begin(status, type);
  else if (event === 'data') request.add(bytesOfBase64(content));
  else if (event === 'end') request.end();
  else request.fail(Object.assign(new TypeError(content), { neverLeft }));
}

/** What a `Response` can't have a body with, not even an empty one. */
const WITHOUT_BODY = [204, 205, 304];

function awaitAnswer(id: string, signal: AbortSignal | null | undefined): Promise<Response> {
  return new Promise((resolve, reject) => {
    let pieces: ReadableStreamDefaultController<Uint8Array> | undefined;
    const leave = () => void (requests.delete(id) && cancel(id));
    const body = new ReadableStream<Uint8Array>({
      start(controller) {
        pieces = controller;
      },
      cancel: leave,
    });
    const fail = (reason: unknown) => {
      pieces?.error(reason);
      reject(reason);
    };
    requests.set(id, {
      begin(status, type) {
        try {
          const headers = type ? { 'content-type': type } : {};
          const content = WITHOUT_BODY.includes(status) ? null : body;
          resolve(new Response(content, { status, headers }));
        } catch (error) {
          leave();
          fail(error);
        }
      },
      add: (piece) => pieces?.enqueue(piece),
      end: () => pieces?.close(),
      fail,
    });
    signal?.addEventListener('abort', () => {
      leave();
      fail(signal.reason);
    });
  });
}

const inQuotes = (name: string) => name.replaceAll('"', '%22').replace(/\r\n|\r|\n/g, '%0D%0A');

/** As a browser sends it: WebKit can't read a form back from a request when there are files in it. */
function uploadOf(form: FormData): Blob {
  const border = `tembix${crypto.getRandomValues(new Uint32Array(4)).join('')}`;
  const parts = [...form].flatMap(([name, value]) => {
    const head = `--${border}\r\nContent-Disposition: form-data; name="${inQuotes(name)}"`;
    if (typeof value === 'string') return [head, '\r\n\r\n', value, '\r\n'];
    const type = value.type || 'application/octet-stream';
    const file = `; filename="${inQuotes(value.name)}"\r\nContent-Type: ${type}\r\n\r\n`;
    return [head, file, value, '\r\n'];
  });
  const type = `multipart/form-data; boundary=${border}`;
  return new Blob([...parts, `--${border}--\r\n`], { type });
}

/**
 * A text is ready at once: a phone that fell asleep just then would send an order on waking. Photos take
 * their time, and hold nothing else up.
 */
async function contentOf(request: Request, body: BodyInit): Promise<string> {
  if (typeof body === 'string') return base64Of(new TextEncoder().encode(body));
  const address = await dataUrlOf(await request.blob());
  return address.slice(address.lastIndexOf(',') + 1);
}

/** A second sooner than whoever has asked gives up: he hears then that it has never left. */
const CONNECTS_MS = 14_000;

/**
 * When the exchange was asked; a change says by it when it was tapped. Pictures have no such time, and photos
 * take theirs.
 */
function latestOf({ headers }: Request, body: BodyInit | null) {
  // Of two changes in a row it can lie ahead, and by far once the phone's clock has been set back.
  const asked = Math.min(Number(headers.get('timestamp')), Date.now());
  return asked > 0 && !(body instanceof FormData) && { leavesBefore: asked + CONNECTS_MS };
}

/** `fetch` by the native shell, whom no server has to give leave. Of the headers only the type comes back. */
export async function fetchByShell(
  address: string,
  { signal, isFresh = false, isChange = false, body: given = null, ...rest }: ShellRequest,
): Promise<Response> {
  const body = given instanceof FormData ? uploadOf(given) : given;
  const request = new Request(address, { ...rest, body });
  const call = {
    id: `${Date.now()}-${++opened}`,
    method: request.method,
    // As a browser writes it: an iPhone takes no address with a blank or a Chinese letter in it.
    address: request.url,
    // With the type of the body, which names the border between the parts of an upload.
    headers: Object.fromEntries(request.headers),
    ...(body && { body: await contentOf(request, body) }),
    ...latestOf(request, given),
    followsRedirects: request.redirect === 'follow',
    isFresh,
    isChange,
  };
  listening ??= answerShell(CHANNEL, onEvent);
  await listening;
  signal?.throwIfAborted();
  const answer = awaitAnswer(call.id, signal);
  invokeShell(CHANNEL, 'open', call).catch((error) =>
    onEvent('fail', { id: call.id, content: errorText(error) }),
  );
  return answer;
}

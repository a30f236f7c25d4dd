import { exchangeOrigins, originOf } from './exchangePages';
import { FRAMED_PAGES } from './framedPages';
import { framePolicy } from './framePolicy';
import type { WebPageEvents, WebPageView } from './WebPageView';

/**
 * Messages from the page's side of the bridge, as sent by
 * `sandbox/features/webPages/pages/bridge.js`.
 */
interface FrameMessage {
  readonly tembix: 'document' | 'title' | 'call';
  /** Random ID that each document generates for itself. */
  readonly id: string;
  readonly address?: string;
  /** Whether the user has reached the document by going back or forward. */
  readonly isKnown?: boolean;
  readonly title?: string;
  readonly request?: number;
  readonly epoch?: number;
  readonly message?: string;
}

interface Introduced {
  readonly id: string;
  readonly origin: string;
}

const isFrameMessage = (data: unknown): data is FrameMessage =>
  typeof data === 'object' && data !== null && 'tembix' in data && 'id' in data;

/**
 * The page keeps its own origin, which separates it from the app. It can neither navigate the app
 * to another address nor open browser dialogs.
 */
const RIGHTS = [
  'allow-scripts',
  'allow-same-origin',
  'allow-forms',
  'allow-popups',
  'allow-popups-to-escape-sandbox',
  'allow-downloads',
];

const LONGEST_REWIND = 500;

/**
 * Some browsers load the empty page first, and report only then that they have blocked the address.
 */
const LATE_MS = 200;

const UNREACHABLE = { code: null, description: '' };

/**
 * Returns the hidden element for frames that no screen displays. Removed from the document, they
 * would reload their pages.
 */
function waitingRoom(): HTMLElement {
  const known = document.getElementById('waiting-frames');
  if (known) return known;
  const room = document.createElement('div');
  room.id = 'waiting-frames';
  room.inert = true;
  room.style.cssText = 'position:fixed;inset:0;visibility:hidden;pointer-events:none;z-index:-1';
  document.body.append(room);
  return room;
}

function place(frame: HTMLElement, parent: HTMLElement) {
  if (frame.parentElement === parent) return;
  // Browsers without `moveBefore` reload a frame that is moved.
  if (frame.isConnected && 'moveBefore' in parent) parent.moveBefore(frame, null);
  else parent.append(frame);
}

/**
 * Returns whether the frame displays one of `FRAMED_PAGES`. The browser allows them in this frame
 * as well, but they don't belong here.
 */
function showsOwnPart(frame: HTMLIFrameElement): boolean {
  try {
    return FRAMED_PAGES.includes(frame.contentWindow?.location.pathname ?? '');
  } catch {
    return false;
  }
}

/**
 * Returns whether the server responds at all. The frame's `load` event doesn't tell a page from an
 * error.
 */
const isReachable = (address: string) =>
  fetch(address, { method: 'HEAD', mode: 'no-cors', credentials: 'omit' }).then(
    () => true,
    () => false,
  );

export function openFrame(events: WebPageEvents): WebPageView {
  const frame = document.createElement('iframe');
  frame.sandbox.add(...RIGHTS);
  frame.referrerPolicy = 'no-referrer';
  frame.style.cssText = 'display:block;width:100%;height:100%;border:0';
  framePolicy.enforce();

  let epoch = 0;
  let documents = 0;
  /** Document that has introduced itself last; null while the next one is loading. */
  let shown: Introduced | null = null;
  /** Document that was displayed after the frame's last `load` event. */
  let loaded: Introduced | null = null;
  let isRefused = false;
  let visited: readonly string[] = [];
  let loading = '';
  let isEmptying = false;
  /** Documents that wait for a response, by the number that the app gave to the call. */
  const calls = new Map<number, Introduced & { readonly number: number }>();
  let lastCall = 0;

  const send = (to: Introduced, message: object) =>
    frame.contentWindow?.postMessage({ ...message, id: to.id }, to.origin);

  const begin = () => {
    shown = null;
    isRefused = false;
    documents += 1;
    events.onStarted(documents);
  };

  function meet({ id, address = '', isKnown }: FrameMessage, origin: string) {
    begin();
    if (originOf(address) !== origin) return;
    shown = { id, origin };
    if (isKnown && visited.at(-2) === address) visited = visited.slice(0, -1);
    else if (visited.at(-1) !== address) visited = [...visited, address];
    frame.style.visibility = '';
    events.onCompleted(documents, address);
    events.onProgress(60);
    send(shown, { tembix: 'epoch', epoch });
  }

  function hear({ source, origin, data }: MessageEvent<unknown>) {
    // Ignore frames inside the page, which have windows of their own.
    if (source !== frame.contentWindow || !isFrameMessage(data)) return;
    if (!exchangeOrigins().has(origin)) return begin();
    if (data.tembix === 'document') return meet(data, origin);
    if (shown?.id !== data.id || shown.origin !== origin) return;
    if (data.tembix === 'title') return events.onTitle(String(data.title ?? ''));
    const { request, epoch: asked, message } = data;
    if (!Number.isInteger(request) || !Number.isInteger(asked)) return;
    lastCall += 1;
    calls.set(lastCall, { ...shown, number: Number(request) });
    events.onCall({
      request: lastCall,
      document: documents,
      epoch: Number(asked),
      origin,
      message: String(message),
    });
  }

  function refuse() {
    frame.style.visibility = 'hidden';
    begin();
    isRefused = true;
    events.onFailed(documents, UNREACHABLE);
  }

  frame.addEventListener('load', async () => {
    if (!loading) return;
    const address = loading;
    if (isEmptying) {
      isEmptying = false;
      frame.contentWindow?.location.replace(address);
      return;
    }
    // Pages that don't belong to the exchange don't introduce themselves.
    const isUnknown = !shown || shown === loaded;
    loaded = shown;
    // A page may have introduced itself and then redirected before it was fully loaded. So
    // `showsOwnPart` has to be checked for known documents, too.
    if (showsOwnPart(frame) || (isUnknown && framePolicy.takeBlocked())) return refuse();
    frame.style.visibility = '';
    events.onProgress(100);
    if (!isUnknown) return;
    const known = documents;
    await new Promise((resolve) => setTimeout(resolve, LATE_MS));
    if (documents !== known) return;
    if (framePolicy.takeBlocked()) return refuse();
    if (!shown && !(await isReachable(address)) && documents === known) {
      events.onFailed(documents, UNREACHABLE);
    }
  });
  addEventListener('message', hear);

  const prepare = (address: string) => {
    begin();
    loading = address;
    frame.style.visibility = 'hidden';
    events.onProgress(5);
  };

  /**
   * Loads an empty page first. This reloads addresses that contain a hash, too, and adds no entry
   * to the browser's history.
   */
  function loadAnew(address: string) {
    prepare(address);
    isEmptying = true;
    frame.contentWindow?.location.replace('about:blank');
  }

  return {
    show(parent) {
      // Without `moveBefore` the blocked page would be reloaded in its hidden place, and be blocked
      // again and again.
      if (!parent && isRefused && !('moveBefore' in document.body)) frame.remove();
      else place(frame, parent ?? waitingRoom());
    },
    async attach(next) {
      epoch = next;
      return true;
    },
    load(address) {
      isEmptying = false;
      prepare(address);
      frame.src = address;
    },
    reload: () => loadAnew(visited.at(-1) ?? loading),
    async goBack() {
      if (visited.length < 2) return false;
      // The last entry in the browser's history belongs to the frame.
      history.back();
      return true;
    },
    async rewind() {
      const steps = visited.length - 1;
      if (steps < 1) return;
      history.go(-steps);
      await new Promise((resolve) => {
        frame.addEventListener('load', resolve, { once: true });
        setTimeout(resolve, LONGEST_REWIND);
      });
    },
    invalidate(next, exceptRequest) {
      epoch = next;
      for (const request of calls.keys()) if (request !== exceptRequest) calls.delete(request);
      if (shown) send(shown, { tembix: 'epoch', epoch });
    },
    complete(request, payload) {
      const call = calls.get(request);
      if (call && calls.delete(request)) {
        send(call, { tembix: 'answer', request: call.number, payload });
      }
    },
    announce(revision) {
      if (shown) send(shown, { tembix: 'auth', revision });
    },
    say() {},
    close() {
      // Invalidates pending `load` handlers, which must not report anything after this.
      documents += 1;
      removeEventListener('message', hear);
      calls.clear();
      frame.remove();
    },
  };
}

import { FRAMED_PAGES } from './framedPages';
import { framePolicy } from './framePolicy';
import { originOf, ownOrigins } from './ownPages';
import type { WebPageEvents, WebPageView } from './WebPageView';

/** What the page's half of the bridge sends; `sandbox/features/webPages/pages/bridge.js` is one. */
interface FrameMessage {
  readonly tembix: 'document' | 'title' | 'call';
  /** Each document makes up its own. */
  readonly id: string;
  readonly address?: string;
  /** It was come back to, or gone forward to again. */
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

/** Its own origin keeps the page apart from the app; it can neither lead the app away nor name it. */
const RIGHTS = [
  'allow-scripts',
  'allow-same-origin',
  'allow-forms',
  'allow-popups',
  'allow-popups-to-escape-sandbox',
  'allow-downloads',
];

const LONGEST_REWIND = 500;

/** Some browsers let a frame load the empty page first, and then say that they refused it an address. */
const LATE_MS = 200;

const UNREACHABLE = { code: null, description: '' };

/** Where frames wait that no screen shows: taken out of the page, they would begin anew. */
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
  // Browsers that can't move a frame as it is load its page anew.
  if (frame.isConnected && 'moveBefore' in parent) parent.moveBefore(frame, null);
  else parent.append(frame);
}

/** The browser lets these into this frame as well, where they have no business. */
function showsOwnPart(frame: HTMLIFrameElement): boolean {
  try {
    return FRAMED_PAGES.includes(frame.contentWindow?.location.pathname ?? '');
  } catch {
    return false;
  }
}

/** Answers whether a server is there at all: a frame doesn't tell a page from a failure. */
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
  /** The document that has reported last, with the addresses that led to it. */
  let shown: Introduced | null = null;
  /** What the frame's last load brought. */
  let loaded: Introduced | null = null;
  let isRefused = false;
  let visited: readonly string[] = [];
  let loading = '';
  let isEmptying = false;
  /** Who asked, by the numbers that the app knows the calls by. */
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
    // Frames inside the page have windows of their own.
    if (source !== frame.contentWindow || !isFrameMessage(data)) return;
    if (!ownOrigins().has(origin)) return begin();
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
    // What isn't ours doesn't introduce itself.
    const isUnknown = !shown || shown === loaded;
    loaded = shown;
    // Whoever was led on before all of his page had come has introduced himself, too.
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

  /** By way of an empty page: no step more in the browser's history, and an address with a hash loads too. */
  function loadAnew(address: string) {
    prepare(address);
    isEmptying = true;
    frame.contentWindow?.location.replace('about:blank');
  }

  return {
    show(parent) {
      // Loaded anew where it waits, its page would lead away again, and again.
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
      // The last step in the browser's history was the frame's.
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
      // What a load still waits for has nobody to be told.
      documents += 1;
      removeEventListener('message', hear);
      calls.clear();
      frame.remove();
    },
  };
}

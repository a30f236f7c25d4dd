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

interface FrameDocument {
  readonly id: string;
  readonly origin: string;
}

const isFrameMessage = (data: unknown): data is FrameMessage =>
  typeof data === 'object' && data !== null && 'tembix' in data && 'id' in data;

/**
 * The page keeps its own origin, which separates it from the app. It can neither navigate the app
 * to another URL nor open browser dialogs.
 */
const SANDBOX_PERMISSIONS = [
  'allow-scripts',
  'allow-same-origin',
  'allow-forms',
  'allow-popups',
  'allow-popups-to-escape-sandbox',
  'allow-downloads',
];

const MAX_REWIND_MS = 500;

/** Some browsers load the empty page first, and report only then that they have blocked the URL. */
const BLOCK_REPORT_DELAY_MS = 200;

const UNREACHABLE = { code: null, description: '' };

/**
 * Returns the hidden element for frames that no screen displays. Removed from the document, they
 * would reload their pages.
 */
function hiddenFrameContainer(): HTMLElement {
  const existing = document.getElementById('waiting-frames');
  if (existing) return existing;
  const container = document.createElement('div');
  container.id = 'waiting-frames';
  container.inert = true;
  container.style.cssText =
    'position:fixed;inset:0;visibility:hidden;pointer-events:none;z-index:-1';
  document.body.append(container);
  return container;
}

function moveFrame(frame: HTMLElement, parent: HTMLElement) {
  if (frame.parentElement === parent) return;
  // Browsers without `moveBefore` reload a frame that is moved.
  if (frame.isConnected && 'moveBefore' in parent) parent.moveBefore(frame, null);
  else parent.append(frame);
}

/**
 * Returns whether the frame displays one of `FRAMED_PAGES`. The browser allows them in this frame
 * as well, but they don't belong here.
 */
function showsAppPage(frame: HTMLIFrameElement): boolean {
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
const isReachable = (url: string) =>
  fetch(url, { method: 'HEAD', mode: 'no-cors', credentials: 'omit' }).then(
    () => true,
    () => false,
  );

export function openFrame(events: WebPageEvents): WebPageView {
  const frame = document.createElement('iframe');
  frame.sandbox.add(...SANDBOX_PERMISSIONS);
  frame.referrerPolicy = 'no-referrer';
  frame.style.cssText = 'display:block;width:100%;height:100%;border:0';
  framePolicy.enforce();

  let epoch = 0;
  let documentCount = 0;
  /** Document that sent the last `document` message; null while the next one is loading. */
  let currentDocument: FrameDocument | null = null;
  /** Document that was displayed after the frame's last `load` event. */
  let loadedDocument: FrameDocument | null = null;
  let isBlocked = false;
  let visitedUrls: readonly string[] = [];
  let loadingUrl = '';
  let isLoadingEmptyPage = false;
  /** Documents that wait for a response, by the number that the app gave to the call. */
  const calls = new Map<number, FrameDocument & { readonly number: number }>();
  let lastCall = 0;

  const send = (to: FrameDocument, message: object) =>
    frame.contentWindow?.postMessage({ ...message, id: to.id }, to.origin);

  const startDocument = () => {
    currentDocument = null;
    isBlocked = false;
    documentCount += 1;
    events.onStarted(documentCount);
  };

  function onDocument({ id, address: url = '', isKnown }: FrameMessage, origin: string) {
    startDocument();
    if (originOf(url) !== origin) return;
    currentDocument = { id, origin };
    if (isKnown && visitedUrls.at(-2) === url) visitedUrls = visitedUrls.slice(0, -1);
    else if (visitedUrls.at(-1) !== url) visitedUrls = [...visitedUrls, url];
    frame.style.visibility = '';
    events.onCompleted(documentCount, url);
    events.onProgress(60);
    send(currentDocument, { tembix: 'epoch', epoch });
  }

  function onMessage({ source, origin, data }: MessageEvent<unknown>) {
    // Ignore frames inside the page, which have windows of their own.
    if (source !== frame.contentWindow || !isFrameMessage(data)) return;
    if (!exchangeOrigins().has(origin)) return startDocument();
    if (data.tembix === 'document') return onDocument(data, origin);
    if (currentDocument?.id !== data.id || currentDocument.origin !== origin) return;
    if (data.tembix === 'title') return events.onTitle(String(data.title ?? ''));
    const { request, epoch: callEpoch, message } = data;
    if (!Number.isInteger(request) || !Number.isInteger(callEpoch)) return;
    lastCall += 1;
    calls.set(lastCall, { ...currentDocument, number: Number(request) });
    events.onCall({
      request: lastCall,
      document: documentCount,
      epoch: Number(callEpoch),
      origin,
      message: String(message),
    });
  }

  function reportBlocked() {
    frame.style.visibility = 'hidden';
    startDocument();
    isBlocked = true;
    events.onFailed(documentCount, UNREACHABLE);
  }

  frame.addEventListener('load', async () => {
    if (!loadingUrl) return;
    const url = loadingUrl;
    if (isLoadingEmptyPage) {
      isLoadingEmptyPage = false;
      frame.contentWindow?.location.replace(url);
      return;
    }
    // Only the exchange's own pages send a `document` message.
    const isUnknown = !currentDocument || currentDocument === loadedDocument;
    loadedDocument = currentDocument;
    // A page may have sent its message and then redirected before it was fully loaded. So
    // `showsAppPage` has to be checked for known documents, too.
    if (showsAppPage(frame) || (isUnknown && framePolicy.claimBlocked())) return reportBlocked();
    frame.style.visibility = '';
    events.onProgress(100);
    if (!isUnknown) return;
    const documentNumber = documentCount;
    await new Promise((resolve) => setTimeout(resolve, BLOCK_REPORT_DELAY_MS));
    if (documentCount !== documentNumber) return;
    if (framePolicy.claimBlocked()) return reportBlocked();
    if (!currentDocument && !(await isReachable(url)) && documentCount === documentNumber) {
      events.onFailed(documentCount, UNREACHABLE);
    }
  });
  addEventListener('message', onMessage);

  const prepare = (url: string) => {
    startDocument();
    loadingUrl = url;
    frame.style.visibility = 'hidden';
    events.onProgress(5);
  };

  /**
   * Loads an empty page first. This reloads URLs that contain a hash, too, and adds no entry to the
   * browser's history.
   */
  function loadAgain(url: string) {
    prepare(url);
    isLoadingEmptyPage = true;
    frame.contentWindow?.location.replace('about:blank');
  }

  return {
    show(parent) {
      // Without `moveBefore` the blocked page would be reloaded in its hidden place, and be blocked
      // again and again.
      if (!parent && isBlocked && !('moveBefore' in document.body)) frame.remove();
      else moveFrame(frame, parent ?? hiddenFrameContainer());
    },
    async attach(next) {
      epoch = next;
      return true;
    },
    load(url) {
      isLoadingEmptyPage = false;
      prepare(url);
      frame.src = url;
    },
    reload: () => loadAgain(visitedUrls.at(-1) ?? loadingUrl),
    async goBack() {
      if (visitedUrls.length < 2) return false;
      // The last entry in the browser's history belongs to the frame.
      history.back();
      return true;
    },
    async rewind() {
      const steps = visitedUrls.length - 1;
      if (steps < 1) return;
      history.go(-steps);
      await new Promise((resolve) => {
        frame.addEventListener('load', resolve, { once: true });
        setTimeout(resolve, MAX_REWIND_MS);
      });
    },
    invalidate(next, exceptRequest) {
      epoch = next;
      for (const request of calls.keys()) if (request !== exceptRequest) calls.delete(request);
      if (currentDocument) send(currentDocument, { tembix: 'epoch', epoch });
    },
    complete(request, payload) {
      const call = calls.get(request);
      if (call && calls.delete(request)) {
        send(call, { tembix: 'answer', request: call.number, payload });
      }
    },
    announce(revision) {
      if (currentDocument) send(currentDocument, { tembix: 'auth', revision });
    },
    showMessage() {},
    close() {
      // Invalidates pending `load` handlers, which must not report anything after this.
      documentCount += 1;
      removeEventListener('message', onMessage);
      calls.clear();
      frame.remove();
    },
  };
}

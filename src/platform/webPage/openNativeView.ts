import { integer, record, text } from '@/lib/read';
import { appSwitcherExposure } from '../appSwitcherExposure';
import { describeError, log } from '../log';
import { handleShellCalls, invokeShell } from '../shellChannel';
import { exchangeOrigins, isExchangePage } from './exchangePages';
import type { ThirdPartyVisit, WebPageEvents, WebPageView } from './WebPageView';

export const CHANNEL = 'com.tembix/secure_webview_bridge';

const readView = record({ viewId: integer, document: integer });
const readUrl = record({ url: text });
const readFailed = record({ code: integer, description: text });
const readCall = record({ requestId: integer, epoch: integer, origin: text, message: text });

const views = new Map<number, WebPageEvents>();
let lastView = 0;
let listening: Promise<void> | undefined;

/**
 * Handles an event from the shell. Ignores events of closed views, and throws if the event can't be
 * read.
 */
function onShellEvent(method: string, args: unknown) {
  const { viewId, document } = readView(args);
  const events = views.get(viewId);
  if (!events) return;
  const { progress, title, allowed } = args as Record<string, unknown>;
  switch (method) {
    case 'navigationStarted':
      return events.onStarted(document);
    case 'navigationCompleted': {
      const { url } = readUrl(args);
      // Both the shell and the app must recognise the page as the exchange's own. Otherwise its
      // calls are not served.
      return events.onCompleted(document, allowed === true && isExchangePage(url) ? url : '');
    }
    case 'navigationFailed':
      return events.onFailed(document, readFailed(args));
    case 'ended':
      return events.onEnd?.(readUrl(args).url);
    case 'progressChanged':
      return events.onProgress(integer(progress));
    case 'titleChanged':
      return events.onTitle(text(title));
    case 'message': {
      const { requestId, ...call } = readCall(args);
      return events.onCall({ ...call, request: requestId, document });
    }
  }
}

/**
 * Returns a function that selects an element. From then on, the position of this element is
 * reported whenever it changes, because the shell displays the view above the app and not inside
 * it. With null an empty area is reported, which hides the view.
 */
function trackPosition(onMove: (area: object) => void) {
  let parent: HTMLElement | null = null;
  let lastArea = '';
  let nextFrame = 0;
  const step = () => {
    nextFrame = requestAnimationFrame(step);
    const { x, y, width, height } = parent?.getBoundingClientRect() ?? new DOMRect();
    const area = { x, y, width, height };
    if (JSON.stringify(area) === lastArea) return;
    lastArea = JSON.stringify(area);
    onMove(area);
  };
  return (place: HTMLElement | null) => {
    parent = place;
    cancelAnimationFrame(nextFrame);
    step();
    if (!place) cancelAnimationFrame(nextFrame);
  };
}

/**
 * Opens a separate web view. From a frame inside the app, a page could access the shell's plugins,
 * and with them the user's tokens.
 */
export function openNativeView(
  events: WebPageEvents,
  isDark: boolean,
  visit?: ThirdPartyVisit,
): WebPageView {
  lastView += 1;
  const viewId = lastView;
  views.set(viewId, events);
  listening ??= handleShellCalls(CHANNEL, onShellEvent);
  const invoke = async (method: string, args: object = {}) => {
    await listening;
    return invokeShell(CHANNEL, method, { viewId, ...args });
  };
  const callView = (method: string, args?: object) =>
    void invoke(method, args).catch((error) =>
      log.warning(`Calling the native web view failed: ${describeError(error)}`),
    );

  callView('open', { isDark, ...(visit && { visit }) });
  // Hides the view in the list of recent apps. It is above the app, so the cover that hides the
  // app's own content there doesn't hide the view.
  const stopCovering = appSwitcherExposure.subscribe(({ isExposed }, previous) => {
    if (isExposed !== previous.isExposed) callView('cover', { isCovered: isExposed });
  });
  return {
    show: trackPosition((area) => callView('place', area)),
    attach: async (epoch) =>
      (await invoke('attach', { origins: [...exchangeOrigins()], epoch }).catch(() => false)) ===
      true,
    load: (url) => callView('load', { url }),
    reload: () => callView('reload'),
    goBack: async () => (await invoke('goBack').catch(() => false)) === true,
    async rewind() {},
    invalidate: (epoch, exceptRequestId) =>
      callView('invalidate', { epoch, ...(exceptRequestId !== undefined && { exceptRequestId }) }),
    complete: (requestId, payload) =>
      callView('complete', { requestId, ...(payload !== undefined && { payload }) }),
    announce: (revision) => callView('announce', { revision }),
    showMessage: (message) => callView('showMessage', { message }),
    close() {
      views.delete(viewId);
      stopCovering();
      callView('detach');
      callView('close');
    },
  };
}

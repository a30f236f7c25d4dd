import { FLOATING_WINDOW_PAGE } from '../webPage/framedPages';
import type { FloatingWindowHost, WindowListener } from './FloatingWindowHost';

/**
 * Chromium's API for a window above other programs. The page that opens the window provides its
 * content.
 */
interface PictureInPicture {
  requestWindow(size: Size): Promise<Window>;
}

const pictureInPicture = () =>
  (globalThis as { documentPictureInPicture?: PictureInPicture }).documentPictureInPicture;

export const canFloatInBrowser = () => pictureInPicture() !== undefined;

interface Size {
  readonly width: number;
  readonly height: number;
}

interface StartArgs {
  readonly symbols: readonly unknown[];
  readonly itemsPerPage: number;
  readonly marketCard?: boolean;
}

interface OpenWindow {
  readonly window: Window;
  readonly frame: HTMLIFrameElement;
  /** Messages sent before the page in the window was ready to receive them; null afterwards. */
  queue: unknown[] | null;
}

let openWindow: OpenWindow | null = null;
let notifyApp: WindowListener = () => {};

function postToWindow(message: unknown) {
  if (openWindow?.queue) openWindow.queue.push(message);
  else openWindow?.frame.contentWindow?.postMessage(message, '/');
}

/** Browsers allow this only right after a tap in the window. */
function resize(target: Window, { width, height }: Size) {
  const [frameWidth, frameHeight] = [
    target.outerWidth - target.innerWidth,
    target.outerHeight - target.innerHeight,
  ];
  try {
    target.resizeTo(width + frameWidth, height + frameHeight);
  } catch {
    // The window keeps its size.
  }
}

function onWindowMessage(from: OpenWindow, { method, args }: { method: string; args: unknown }) {
  if (from !== openWindow) return;
  if (method === 'ready') {
    const queue = from.queue ?? [];
    from.queue = null;
    for (const message of queue) postToWindow(message);
  } else if (method === 'resized') resize(from.window, args as Size);
  else if (method === 'closed') from.window.close();
  else void notifyApp(method, args);
}

/**
 * Estimates the size that the content will need. The browser accepts no other size until the user
 * taps in the window.
 */
function estimateSize({ symbols, itemsPerPage, marketCard }: StartArgs): Size {
  const rows = Math.min(symbols.length, itemsPerPage);
  return { width: 256, height: marketCard ? 150 : 76 + 46 * Math.max(rows, 1) };
}

async function start(args: StartArgs): Promise<boolean> {
  const opened = await pictureInPicture()?.requestWindow(estimateSize(args));
  if (!opened) return false;
  const frame = opened.document.createElement('iframe');
  frame.src = location.origin + FLOATING_WINDOW_PAGE;
  frame.style.cssText = 'position:fixed;inset:0;width:100%;height:100%;border:0';
  opened.document.title = document.title;
  opened.document.body.append(frame);
  const entry: OpenWindow = { window: opened, frame, queue: [{ method: 'start', args }] };
  openWindow = entry;
  opened.addEventListener('message', ({ data, source }) => {
    if (source === frame.contentWindow) onWindowMessage(entry, data);
  });
  opened.addEventListener('pagehide', () => {
    if (openWindow !== entry) return;
    openWindow = null;
    void notifyApp('overlayClosed', null);
  });
  return true;
}

function stop(): boolean {
  const closing = openWindow;
  // The app closes the window itself, so `overlayClosed` must not be reported.
  openWindow = null;
  closing?.window.close();
  return true;
}

/** Window above the other programs on a computer. It closes with the app's page. */
export const browserWindowHost: FloatingWindowHost = {
  canReopenAtStart: false,
  canBeTransparent: false,
  async call(method, args) {
    switch (method) {
      case 'checkPermission':
        return true;
      case 'requestPermission':
        return null;
      case 'isRunning':
        return openWindow !== null;
      case 'start':
        return start(args as StartArgs);
      case 'stop':
        return stop();
      case 'bringToFront':
        return window.focus();
      default:
        return postToWindow({ method, args });
    }
  },
  async listen(listener) {
    notifyApp = listener;
  },
};

/*
 * Starts the page if its root element exists, and passes calls from the shell or from same-origin
 * messages to it.
 */
import './page.css';
import { callHost } from './callHost';
import type { WindowCall } from './protocol';
import { WindowPage } from './WindowPage';

declare global {
  interface Window {
    /** Called by the shell. In browsers, the window receives messages instead. */
    receiveCall?(call: WindowCall): void;
  }
}

const host = document.getElementById('window');

if (host) {
  const page = new WindowPage(host);
  window.receiveCall = (call) => page.receive(call);
  addEventListener('message', ({ data, origin }: MessageEvent<WindowCall>) => {
    if (origin === location.origin && data?.method) page.receive(data);
  });
  // Comes last, so that both receivers exist before the host can answer.
  callHost('ready', null);
}

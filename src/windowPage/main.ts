import './page.css';
import type { WindowCall } from './protocol';
import { tell } from './tell';
import { WindowPage } from './WindowPage';

declare global {
  interface Window {
    /** Called by the shell; a browser sends messages. */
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
  tell('ready', null);
}

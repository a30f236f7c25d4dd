import { vi } from 'vitest';
import WebSocket, { type ClientOptions } from 'ws';

/** Browsers resolve `api.localhost` automatically, Node.js doesn't. */
class LocalSocket extends WebSocket {
  constructor(url: string, protocols?: string[], options?: ClientOptions) {
    super(url.replace(/^ws:\/\/\w+\.localhost/, 'ws://127.0.0.1'), protocols, options);
    // Unlike browsers, this library throws an error if nothing listens for it.
    this.on('error', () => {});
  }
}

/** Provides tests in Node.js with the `WebSocket` of browsers. */
export const installWebSocket = () => vi.stubGlobal('WebSocket', LocalSocket);

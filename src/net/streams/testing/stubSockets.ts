import { vi } from 'vitest';
import WebSocket, { type ClientOptions } from 'ws';

/** Browsers find "api.localhost" by themselves, Node.js doesn't. */
class LocalSocket extends WebSocket {
  constructor(address: string, protocols?: string[], options?: ClientOptions) {
    super(address.replace(/^ws:\/\/\w+\.localhost/, 'ws://127.0.0.1'), protocols, options);
    // Where a browser stays silent, this library throws what nobody listens to.
    this.on('error', () => {});
  }
}

/** Gives a test in Node.js the sockets of a browser. */
export const stubSockets = () => vi.stubGlobal('WebSocket', LocalSocket);

import WebSocket from 'ws';
import { resolveLocalhost } from './resolveLocalhost';

interface SocketCall {
  readonly id: string;
  readonly url?: string;
  readonly headers?: Readonly<Record<string, string>>;
  readonly text?: string;
}

/**
 * Does in Node.js what the shell's native code does on `com.raduvaza.stream_socket`: opens
 * WebSockets that send headers.
 */
export function nativeSockets(emitEvent: (event: string, args: object) => void) {
  const sockets = new Map<string, WebSocket>();

  function open({ id, url = '', headers = {} }: SocketCall) {
    const target = resolveLocalhost(url);
    const socket = new WebSocket(target.url, { headers: { ...headers, host: target.host } });
    socket.on('open', () => emitEvent('open', { id }));
    socket.on('message', (data: Buffer) =>
      emitEvent('data', { id, content: data.toString('base64') }),
    );
    socket.on('close', (code) => emitEvent('close', { id, code, content: '' }));
    // A socket that is closed before it is open reports an error first, and then closes.
    socket.on('error', () => {});
    sockets.set(id, socket);
  }

  return {
    sockets,
    call(method: string, args: SocketCall) {
      if (method === 'open') open(args);
      else if (method === 'send') sockets.get(args.id)?.send(args.text ?? '');
      else sockets.get(args.id)?.close();
    },
  };
}

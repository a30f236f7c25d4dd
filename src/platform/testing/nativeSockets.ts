import WebSocket from 'ws';
import { onThisMachine } from './onThisMachine';

interface SocketCall {
  readonly id: string;
  readonly address?: string;
  readonly headers?: Readonly<Record<string, string>>;
  readonly text?: string;
}

/** What the shell's own code does on "com.raduvaza.stream_socket": sockets that send headers. */
export function nativeSockets(tell: (event: string, args: object) => void) {
  const sockets = new Map<string, WebSocket>();

  function open({ id, address = '', headers = {} }: SocketCall) {
    const { url, host } = onThisMachine(address);
    const socket = new WebSocket(url, { headers: { ...headers, host } });
    socket.on('open', () => tell('open', { id }));
    socket.on('message', (data: Buffer) => tell('data', { id, content: data.toString('base64') }));
    socket.on('close', (code) => tell('close', { id, code, content: '' }));
    // What was closed before it was open says so, and then closes.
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

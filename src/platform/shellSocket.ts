import { bytesOfBase64 } from '@/lib/text/bytes';
import { log } from './log';
import { answerShell, invokeShell } from './shellChannel';

const CHANNEL = 'com.raduvaza.stream_socket';
/** What a WebSocket says when its connection broke. */
const BROKEN = 1006;

export interface SocketEvents {
  onOpen(): void;
  /** A text, or an ArrayBuffer. */
  onData(data: unknown): void;
  onClose(code: number, reason: string): void;
}

/** Once it is closed, nothing more is heard of it. */
export interface Socket {
  send(text: string): void;
  close(): void;
}

interface ShellEvent {
  readonly id: string;
  /** The reason of a "close"; of "data" the bytes in Base64. */
  readonly content?: string;
  readonly code?: number;
}

const sockets = new Map<string, SocketEvents>();
let listening: Promise<void> | undefined;
let opened = 0;

const tell = (method: string, id: string, more = {}) =>
  invokeShell(CHANNEL, method, { id, ...more }).catch(() => log.warning(`socket: no ${method}`));

function onEvent(event: string, args: unknown) {
  const { id, content = '', code = BROKEN } = args as ShellEvent;
  const socket = sockets.get(id);
  if (!socket) {
    // The page that opened it has been loaded anew since.
    if (event !== 'close') void tell('close', id);
  } else if (event === 'open') socket.onOpen();
  else if (event === 'text') socket.onData(content);
  else if (event === 'data') socket.onData(bytesOfBase64(content).buffer);
  else if (sockets.delete(id)) socket.onClose(code, content);
}

/** A WebSocket of the native shell. Unlike a page's own it sends headers with the handshake. */
export function openShellSocket(
  address: string,
  headers: Readonly<Record<string, string>>,
  events: SocketEvents,
): Socket {
  const id = `${Date.now()}-${++opened}`;
  sockets.set(id, events);
  listening ??= answerShell(CHANNEL, onEvent);
  void listening
    .then(() => sockets.has(id) && invokeShell(CHANNEL, 'open', { id, address, headers }))
    .catch(() => onEvent('close', { id }));
  return {
    send: (text) => void tell('send', id, { text }),
    close: () => void (sockets.delete(id) && tell('close', id)),
  };
}

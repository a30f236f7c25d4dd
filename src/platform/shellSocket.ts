import { base64ToBytes } from '@/lib/text/bytes';
import { log } from './log';
import { handleShellCalls, invokeShell } from './shellChannel';

const CHANNEL = 'com.raduvaza.stream_socket';
/** Close code of a WebSocket whose connection was lost. */
const CONNECTION_LOST = 1006;

export interface SocketEvents {
  onOpen(): void;
  /** Receives a string or an `ArrayBuffer`. */
  onData(data: unknown): void;
  onClose(code: number, reason: string): void;
}

/** After `close()` no more events are reported. */
export interface Socket {
  send(text: string): void;
  close(): void;
}

interface ShellEvent {
  readonly id: string;
  /** For `text`: the text. For `data`: the bytes in Base64. For `close`: the reason. */
  readonly content?: string;
  readonly code?: number;
}

const sockets = new Map<string, SocketEvents>();
let listening: Promise<void> | undefined;
let socketCount = 0;

const callSocket = (method: string, id: string, more = {}) =>
  invokeShell(CHANNEL, method, { id, ...more }).catch(() =>
    log.warning(`Calling the native socket failed: ${method}`),
  );

function onEvent(event: string, args: unknown) {
  const { id, content = '', code = CONNECTION_LOST } = args as ShellEvent;
  const socket = sockets.get(id);
  if (!socket) {
    // The page that opened the socket has been reloaded since.
    if (event !== 'close') void callSocket('close', id);
  } else if (event === 'open') socket.onOpen();
  else if (event === 'text') socket.onData(content);
  else if (event === 'data') socket.onData(base64ToBytes(content).buffer);
  else if (sockets.delete(id)) socket.onClose(code, content);
}

/**
 * Opens a WebSocket in the native shell. Unlike a browser's, it can send headers with the
 * handshake.
 */
export function openShellSocket(
  url: string,
  headers: Readonly<Record<string, string>>,
  events: SocketEvents,
): Socket {
  const id = `${Date.now()}-${++socketCount}`;
  sockets.set(id, events);
  listening ??= handleShellCalls(CHANNEL, onEvent);
  void listening
    .then(() => sockets.has(id) && invokeShell(CHANNEL, 'open', { id, url, headers }))
    .catch(() => onEvent('close', { id }));
  return {
    send: (text) => void callSocket('send', id, { text }),
    close: () => void (sockets.delete(id) && callSocket('close', id)),
  };
}

import { base64Of } from '@/lib/text/bytes';
import { isNativeShell } from '@/platform/shell';
import type { Socket, SocketEvents } from '@/platform/shellSocket';

function openPageSocket(url: string, protocols: string[], events: SocketEvents): Socket {
  const socket = new WebSocket(url, protocols);
  socket.binaryType = 'arraybuffer';
  socket.onopen = events.onOpen;
  socket.onmessage = ({ data }) => events.onData(data);
  socket.onclose = ({ code, reason }) => events.onClose(code, reason);
  return {
    send: (text) => socket.send(text),
    close() {
      socket.onopen = socket.onmessage = socket.onclose = null;
      socket.close();
    },
  };
}

/** Characters that the name of a sub-protocol may contain. */
const VALID_PROTOCOL = /^[\w!#$%&'*+.^`|~-]+$/;

const base64Url = (text: string): string =>
  base64Of(new TextEncoder().encode(text))
    .replaceAll('+', '-')
    .replaceAll('/', '_')
    .replaceAll('=', '');

const tokenProtocol = (token: string) =>
  VALID_PROTOCOL.test(token) ? `raduvazaToken.${token}` : `raduvazaToken64.${base64Url(token)}`;

type OpenSocket = (url: string, raduvazaToken: string, events: SocketEvents) => Socket;

/**
 * Returns the function that opens a socket. Without a token, the exchange provides only public
 * data. Web pages can't add headers to the handshake, so there the token is sent as a sub-protocol,
 * next to the one that the exchange confirms.
 */
export async function loadSocketOpener(): Promise<OpenSocket> {
  const shell = isNativeShell() ? await import('@/platform/shellSocket') : null;
  return (url, raduvazaToken, events) => {
    if (!raduvazaToken) return openPageSocket(url, [], events);
    return shell
      ? shell.openShellSocket(url, { raduvazaToken }, events)
      : openPageSocket(url, ['tembix', tokenProtocol(raduvazaToken)], events);
  };
}

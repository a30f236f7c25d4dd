import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { WebSocketServer } from 'ws';
import type { Exchange } from '../Exchange';
import type { MarketKind } from '../markets/Instrument';
import { FrameFormat } from './Frame';
import type { StreamParams } from './StreamClient';

const TOKEN_HEADER = 'raduvazatoken';
/** Browsers can't set headers of a WebSocket, so the token is the name of a sub-protocol. */
const TOKEN_PROTOCOL = 'raduvazaToken.';
/** Encoded as base64url, as the name of a sub-protocol can't contain all characters. */
const ENCODED_PROTOCOL = 'raduvazaToken64.';
const PROTOCOL = 'tembix';

/** Returns the function that accepts stream connections to `/spot/ws` and `/futures/ws`. */
export function createHandshake(exchange: () => Exchange) {
  const sockets = new WebSocketServer({
    noServer: true,
    maxPayload: 64 * 1024,
    handleProtocols: (offered) => (offered.has(PROTOCOL) ? PROTOCOL : false),
  });
  return (request: IncomingMessage, connection: Duplex, head: Buffer) => {
    const { conditions, now, streams } = exchange();
    // Without a listener, a client that disconnects now would end the whole process.
    connection.on('error', () => connection.destroy());
    if (!conditions.online || now() < conditions.streamsBackAt) return connection.destroy();
    if (conditions.maintenance) return refuse(connection, '503 Service Unavailable');
    const params = readStreamParams(request);
    if (!params) return refuse(connection, '404 Not Found');
    sockets.handleUpgrade(request, connection, head, (socket) => streams.accept(socket, params));
  };
}

const refuse = (connection: Duplex, status: string) =>
  connection.end(`HTTP/1.1 ${status}\r\nConnection: close\r\n\r\n`);

function readStreamParams(request: IncomingMessage): StreamParams | null {
  const { pathname, searchParams } = new URL(request.url ?? '', 'http://exchange');
  const market = /^\/(spot|futures)\/ws$/.exec(pathname)?.[1] as MarketKind | undefined;
  const code = Number(searchParams.get('compress') ?? FrameFormat.json);
  const format = Object.values(FrameFormat).find((value) => value === code);
  return market && format !== undefined ? { market, format, token: tokenOf(request) } : null;
}

function tokenOf({ headers }: IncomingMessage): string | null {
  const header = headers[TOKEN_HEADER];
  if (typeof header === 'string' && header) return header;
  const protocols =
    headers['sec-websocket-protocol']?.split(',').map((protocol) => protocol.trim()) ?? [];
  const valueAfter = (prefix: string) =>
    protocols.find((protocol) => protocol.startsWith(prefix))?.slice(prefix.length) ?? '';
  const encoded = Buffer.from(valueAfter(ENCODED_PROTOCOL), 'base64url').toString();
  return valueAfter(TOKEN_PROTOCOL) || encoded || null;
}

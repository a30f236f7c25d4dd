import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { WebSocketServer } from 'ws';
import type { Exchange } from '../Exchange';
import type { MarketKind } from '../markets/Instrument';
import { FrameForm } from './Frame';
import type { StreamOpening } from './StreamClient';

const TOKEN_HEADER = 'raduvazatoken';
/** Browsers can't set a header here, so they offer the token as a sub-protocol. */
const TOKEN_PROTOCOL = 'raduvazaToken.';
/** In base64url: the name of a sub-protocol can't hold every character of a token. */
const ENCODED_PROTOCOL = 'raduvazaToken64.';
const PROTOCOL = 'tembix';

/** Answers the opening of a stream: `/spot/ws` or `/futures/ws`. */
export function createHandshake(exchange: () => Exchange) {
  const sockets = new WebSocketServer({
    noServer: true,
    maxPayload: 64 * 1024,
    handleProtocols: (offered) => (offered.has(PROTOCOL) ? PROTOCOL : false),
  });
  return (request: IncomingMessage, connection: Duplex, head: Buffer) => {
    const { conditions, now, streams } = exchange();
    // Nobody else listens by now: a client that breaks off would end the whole exchange.
    connection.on('error', () => connection.destroy());
    if (!conditions.online || now() < conditions.streamsBackAt) return connection.destroy();
    if (conditions.maintenance) return refuse(connection, '503 Service Unavailable');
    const opening = readOpening(request);
    if (!opening) return refuse(connection, '404 Not Found');
    sockets.handleUpgrade(request, connection, head, (socket) => streams.accept(socket, opening));
  };
}

const refuse = (connection: Duplex, status: string) =>
  connection.end(`HTTP/1.1 ${status}\r\nConnection: close\r\n\r\n`);

function readOpening(request: IncomingMessage): StreamOpening | null {
  const { pathname, searchParams } = new URL(request.url ?? '', 'http://exchange');
  const market = /^\/(spot|futures)\/ws$/.exec(pathname)?.[1] as MarketKind | undefined;
  const code = Number(searchParams.get('compress') ?? FrameForm.json);
  const form = Object.values(FrameForm).find((known) => known === code);
  return market && form !== undefined ? { market, form, token: tokenOf(request) } : null;
}

function tokenOf({ headers }: IncomingMessage): string | null {
  const header = headers[TOKEN_HEADER];
  if (typeof header === 'string' && header) return header;
  const offered = headers['sec-websocket-protocol']?.split(',').map((one) => one.trim()) ?? [];
  const after = (start: string) =>
    offered.find((one) => one.startsWith(start))?.slice(start.length) ?? '';
  const encoded = Buffer.from(after(ENCODED_PROTOCOL), 'base64url').toString();
  return after(TOKEN_PROTOCOL) || encoded || null;
}

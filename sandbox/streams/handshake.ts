import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { WebSocketServer } from 'ws';
import type { Exchange } from '../Exchange';
import type { MarketKind } from '../markets/Instrument';
import { FrameForm } from './Frame';

const TOKEN_HEADER = 'raduvazatoken';
/** Browsers can't set a header here, so they offer the token as a sub-protocol. */
const TOKEN_PROTOCOL = 'raduvazaToken.';
const PROTOCOL = 'tembix';

interface Address {
  market: MarketKind;
  form: FrameForm;
}

/** Answers the opening of a stream: `/spot/ws` or `/futures/ws`. */
export function createHandshake(exchange: () => Exchange) {
  const sockets = new WebSocketServer({
    noServer: true,
    maxPayload: 64 * 1024,
    handleProtocols: (offered) => (offered.has(PROTOCOL) ? PROTOCOL : false),
  });
  return (request: IncomingMessage, connection: Duplex, head: Buffer) => {
    const address = readAddress(request.url ?? '');
    if (!address) {
      connection.end('HTTP/1.1 404 Not Found\r\nConnection: close\r\n\r\n');
      return;
    }
    sockets.handleUpgrade(request, connection, head, (socket) => {
      const { accounts, streams } = exchange();
      streams.accept(socket, address.market, address.form, accounts.byToken(tokenOf(request)));
    });
  };
}

function readAddress(url: string): Address | null {
  const { pathname, searchParams } = new URL(url, 'http://exchange');
  const market = /^\/(spot|futures)\/ws$/.exec(pathname)?.[1] as MarketKind | undefined;
  const code = Number(searchParams.get('compress') ?? FrameForm.json);
  const form = Object.values(FrameForm).find((known) => known === code);
  return market && form !== undefined ? { market, form } : null;
}

function tokenOf({ headers }: IncomingMessage): string | null {
  const header = headers[TOKEN_HEADER];
  if (typeof header === 'string' && header) return header;
  const offered = headers['sec-websocket-protocol']?.split(',') ?? [];
  const protocol = offered.map((one) => one.trim()).find((one) => one.startsWith(TOKEN_PROTOCOL));
  return protocol?.slice(TOKEN_PROTOCOL.length) || null;
}

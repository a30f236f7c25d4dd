import type { WebSocket } from 'ws';
import type { Exchange } from '../Exchange';
import { features } from '../features';
import type { MarketKind } from '../markets/Instrument';
import { AccountChannels } from './AccountChannels';
import { PublicChannels } from './PublicChannels';
import type { Payload } from './payload';
import { readRequest } from './request';
import { StreamClient, type StreamParams } from './StreamClient';

const HEARTBEAT_MS = 20_000;

const privateChannel = (market: MarketKind, name: string) =>
  features
    .flatMap((feature) => feature.privateChannels ?? [])
    .find((channel) => channel.market === market && channel.name === name);

/** All stream connections of the exchange, and their subscriptions. */
export class StreamHub {
  private readonly clients = new Set<StreamClient>();
  private readonly market: PublicChannels;
  private readonly accounts: AccountChannels;
  private heart: NodeJS.Timeout | null = null;

  constructor(private readonly exchange: Exchange) {
    this.market = new PublicChannels(exchange);
    this.accounts = new AccountChannels(exchange);
  }

  /** For tests: number of open connections, and of subscribers per channel. */
  state = () => ({ sockets: this.clients.size, channels: this.market.counts() });

  accept(socket: WebSocket, opening: StreamParams) {
    const client = new StreamClient(socket, this.exchange, opening);
    this.clients.add(client);
    this.heart ??= setInterval(() => this.beat(), HEARTBEAT_MS);
    socket.on('message', (data, isBinary) => {
      if (!isBinary) this.receive(client, String(data));
    });
    socket.on('error', () => client.drop());
    socket.on('close', () => this.forget(client));
  }

  /**
   * Sends an update to all connections of an account that are subscribed to the private channel:
   * `push(account.uid, 'futures', 'order', messagePayload(MqOrderSchema, { … }))`.
   */
  push(uid: string, market: MarketKind, channel: string, payload: Payload) {
    this.accounts.push(uid, market, channel, payload);
  }

  /** Ends all connections, like a broken network. */
  drop() {
    for (const client of this.clients) client.drop();
  }

  close() {
    for (const client of this.clients) client.close(1012);
  }

  private receive(client: StreamClient, text: string) {
    const request = readRequest(text);
    if (!request) return client.refuse('10001', 'Parameter error');
    if (request.kind === 'ping') return client.beat('pong', request.time);
    for (const name of request.channels) {
      if (request.kind === 'sub') this.subscribe(client, name, request.top);
      else this.unsubscribe(client, name);
    }
  }

  private subscribe(client: StreamClient, name: string, top: number) {
    const own = privateChannel(client.market, name);
    if (own) this.accounts.follow(client, own);
    else if (!this.market.join(client, name, top)) client.refuse('10004', `No channel ${name}`);
  }

  private unsubscribe(client: StreamClient, name: string) {
    const own = privateChannel(client.market, name);
    if (own) this.accounts.leave(client, own);
    else this.market.leave(client, name);
  }

  private forget(client: StreamClient) {
    this.clients.delete(client);
    this.market.forget(client);
    this.accounts.forget(client);
    if (this.clients.size > 0 || !this.heart) return;
    clearInterval(this.heart);
    this.heart = null;
  }

  private beat() {
    for (const client of this.clients) client.beat('ping', this.exchange.now());
  }
}

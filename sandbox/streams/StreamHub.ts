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

const findPrivateChannel = (market: MarketKind, name: string) =>
  features
    .flatMap((feature) => feature.privateChannels ?? [])
    .find((channel) => channel.market === market && channel.name === name);

/** All stream connections of the exchange, and their subscriptions. */
export class StreamHub {
  private readonly clients = new Set<StreamClient>();
  private readonly publicChannels: PublicChannels;
  private readonly accountChannels: AccountChannels;
  private heartbeatTimer: NodeJS.Timeout | null = null;

  constructor(private readonly exchange: Exchange) {
    this.publicChannels = new PublicChannels(exchange);
    this.accountChannels = new AccountChannels(exchange);
  }

  /** Returns the number of open connections, and of subscribers per channel. */
  state = () => ({ sockets: this.clients.size, channels: this.publicChannels.counts() });

  accept(socket: WebSocket, params: StreamParams) {
    const client = new StreamClient(socket, this.exchange, params);
    this.clients.add(client);
    this.heartbeatTimer ??= setInterval(() => this.sendHeartbeats(), HEARTBEAT_MS);
    socket.on('message', (data, isBinary) => {
      if (!isBinary) this.receive(client, String(data));
    });
    socket.on('error', () => client.drop());
    socket.on('close', () => this.removeClient(client));
  }

  /**
   * Sends an update to all connections of an account that are subscribed to the private channel:
   * `push(account.uid, 'futures', 'order', messagePayload(MqOrderSchema, { … }))`.
   */
  push(uid: string, market: MarketKind, channel: string, payload: Payload) {
    this.accountChannels.push(uid, market, channel, payload);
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
    if (request.kind === 'ping') return client.sendHeartbeat('pong', request.time);
    for (const name of request.channels) {
      if (request.kind === 'sub') this.subscribe(client, name, request.top);
      else this.unsubscribe(client, name);
    }
  }

  private subscribe(client: StreamClient, name: string, top: number) {
    const privateChannel = findPrivateChannel(client.market, name);
    if (privateChannel) this.accountChannels.subscribe(client, privateChannel);
    else if (!this.publicChannels.subscribe(client, name, top))
      client.refuse('10004', `No channel ${name}`);
  }

  private unsubscribe(client: StreamClient, name: string) {
    const privateChannel = findPrivateChannel(client.market, name);
    if (privateChannel) this.accountChannels.unsubscribe(client, privateChannel);
    else this.publicChannels.unsubscribe(client, name);
  }

  private removeClient(client: StreamClient) {
    this.clients.delete(client);
    this.publicChannels.removeClient(client);
    this.accountChannels.removeClient(client);
    if (this.clients.size > 0 || !this.heartbeatTimer) return;
    clearInterval(this.heartbeatTimer);
    this.heartbeatTimer = null;
  }

  private sendHeartbeats() {
    for (const client of this.clients) client.sendHeartbeat('ping', this.exchange.now());
  }
}

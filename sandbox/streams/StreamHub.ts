import type { WebSocket } from 'ws';
import type { Account } from '../accounts';
import type { Exchange } from '../Exchange';
import type { MarketKind } from '../markets/Instrument';
import { Channel } from './Channel';
import { Frame, type FrameForm, heartbeat, refusal } from './Frame';
import { openFeed } from './openFeed';
import type { Payload } from './payload';
import { privateChannel } from './privateChannels';
import { readRequest } from './request';
import { StreamClient } from './StreamClient';

const PULSE = 50;

/** The streams of the exchange. It works only while someone is subscribed to something. */
export class StreamHub {
  private readonly clients = new Set<StreamClient>();
  private readonly channels = new Map<string, Channel>();
  private readonly listeners = new Map<string, Set<StreamClient>>();
  private pulse: NodeJS.Timeout | null = null;

  constructor(private readonly exchange: Exchange) {}

  accept(socket: WebSocket, market: MarketKind, form: FrameForm, account: Account | null) {
    const client = new StreamClient(socket, market, form, account);
    this.clients.add(client);
    socket.on('message', (data, isBinary) => {
      if (!isBinary) this.receive(client, String(data));
    });
    socket.on('error', () => client.drop());
    socket.on('close', () => this.forget(client));
  }

  /** Sends what has changed for one account to its sockets that follow the private channel. */
  push(uid: string, market: MarketKind, channel: string, payload: Payload) {
    const followers = this.listeners.get(`${market} ${channel}`);
    if (!followers) return;
    const frame = new Frame({ channel, ts: this.time(), payload });
    for (const client of followers) if (client.account?.uid === uid) client.send(frame);
  }

  close() {
    for (const client of this.clients) client.close(1012);
    if (this.pulse) clearInterval(this.pulse);
  }

  private receive(client: StreamClient, text: string) {
    const request = readRequest(text);
    if (!request) return client.write(refusal('10001', 'Parameter error', client.form));
    if (request.kind === 'ping') return client.write(heartbeat('pong', request.time, client.form));
    for (const channel of request.channels) {
      if (request.kind === 'unsub') this.leave(client, `${client.market} ${channel}`);
      else this.subscribe(client, channel);
    }
  }

  private subscribe(client: StreamClient, name: string) {
    const isPrivate = privateChannel(client.market, name);
    if (isPrivate) return this.follow(client, name, isPrivate.snapshot);
    const key = `${client.market} ${name}`;
    const now = this.exchange.now();
    let channel = this.channels.get(key);
    if (!channel) {
      const feed = openFeed(this.exchange, client.market, name);
      if (!feed) return client.write(refusal('10004', `No channel ${name}`, client.form));
      channel = new Channel(name, feed, now);
      this.channels.set(key, channel);
      this.pulse ??= setInterval(() => this.beat(), PULSE);
    }
    channel.join(client, now);
  }

  private follow(
    client: StreamClient,
    name: string,
    snapshot: (exchange: Exchange, account: Account) => Payload | null,
  ) {
    const { account, form, market } = client;
    if (!account) return client.write(refusal('10002', 'Please sign in', form));
    const key = `${market} ${name}`;
    const followers = this.listeners.get(key) ?? new Set();
    this.listeners.set(key, followers.add(client));
    const payload = snapshot(this.exchange, account);
    if (payload) client.send(new Frame({ channel: name, reply: true, ts: this.time(), payload }));
  }

  private leave(client: StreamClient, key: string) {
    this.listeners.get(key)?.delete(client);
    const channel = this.channels.get(key);
    if (!channel?.clients.delete(client) || channel.clients.size > 0) return;
    this.channels.delete(key);
    if (this.channels.size > 0 || !this.pulse) return;
    clearInterval(this.pulse);
    this.pulse = null;
  }

  private forget(client: StreamClient) {
    this.clients.delete(client);
    for (const key of [...this.channels.keys(), ...this.listeners.keys()]) this.leave(client, key);
  }

  private beat() {
    const now = this.exchange.now();
    for (const channel of this.channels.values()) channel.pushIfDue(now);
  }

  private time = () => new Date(this.exchange.now()).toISOString();
}

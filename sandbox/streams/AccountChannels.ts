import type { Exchange } from '../Exchange';
import type { PrivateChannel } from '../features/Feature';
import type { MarketKind } from '../markets/Instrument';
import { Frame } from './Frame';
import type { Payload } from './payload';
import type { StreamClient } from './StreamClient';

/** Subscriptions to the private channels of accounts. */
export class AccountChannels {
  private readonly subscribers = new Map<PrivateChannel, Set<StreamClient>>();

  constructor(private readonly exchange: Exchange) {}

  subscribe(client: StreamClient, channel: PrivateChannel) {
    const account = client.account();
    if (!account) return client.refuse('10002', 'Please sign in');
    const subscribers = this.subscribers.get(channel) ?? new Set();
    this.subscribers.set(channel, subscribers.add(client));
    const payload = channel.snapshot(this.exchange, account);
    if (payload)
      client.sendPrivate(this.frame(channel.name, payload, { reply: true }), channel.name);
  }

  unsubscribe(client: StreamClient, channel: PrivateChannel) {
    this.subscribers.get(channel)?.delete(client);
  }

  removeClient(client: StreamClient) {
    for (const subscribers of this.subscribers.values()) subscribers.delete(client);
  }

  push(uid: string, market: MarketKind, name: string, payload: Payload) {
    const frame = this.frame(name, payload);
    for (const [channel, subscribers] of this.subscribers) {
      if (channel.market !== market || channel.name !== name) continue;
      for (const client of subscribers) {
        if (client.account()?.uid === uid) client.sendPrivate(frame, name);
      }
    }
  }

  private frame = (channel: string, payload: Payload, { reply = false } = {}) =>
    new Frame({ channel, reply, ts: new Date(this.exchange.now()).toISOString(), payload });
}

import type { Exchange } from '../Exchange';
import type { PrivateChannel } from '../features/Feature';
import type { MarketKind } from '../markets/Instrument';
import { Frame } from './Frame';
import type { Payload } from './payload';
import type { StreamClient } from './StreamClient';

/** Subscriptions to the private channels of accounts. */
export class AccountChannels {
  private readonly followers = new Map<PrivateChannel, Set<StreamClient>>();

  constructor(private readonly exchange: Exchange) {}

  follow(client: StreamClient, channel: PrivateChannel) {
    const account = client.account();
    if (!account) return client.refuse('10002', 'Please sign in');
    const followers = this.followers.get(channel) ?? new Set();
    this.followers.set(channel, followers.add(client));
    const payload = channel.snapshot(this.exchange, account);
    if (payload) client.sendPrivate(this.frame(channel.name, payload, true), channel.name);
  }

  leave(client: StreamClient, channel: PrivateChannel) {
    this.followers.get(channel)?.delete(client);
  }

  forget(client: StreamClient) {
    for (const followers of this.followers.values()) followers.delete(client);
  }

  push(uid: string, market: MarketKind, name: string, payload: Payload) {
    const frame = this.frame(name, payload, false);
    for (const [channel, followers] of this.followers) {
      if (channel.market !== market || channel.name !== name) continue;
      for (const client of followers) {
        if (client.account()?.uid === uid) client.sendPrivate(frame, name);
      }
    }
  }

  private frame = (channel: string, payload: Payload, reply: boolean) =>
    new Frame({ channel, reply, ts: new Date(this.exchange.now()).toISOString(), payload });
}

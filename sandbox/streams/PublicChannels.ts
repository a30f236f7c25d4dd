import type { Exchange } from '../Exchange';
import { Channel } from './Channel';
import { openFeed } from './openFeed';
import type { StreamClient } from './StreamClient';

const CHECK_INTERVAL_MS = 50;

/** Channels with market data. They use no processor time while nobody is subscribed. */
export class PublicChannels {
  private readonly channels = new Map<string, Channel>();
  private timer: NodeJS.Timeout | null = null;

  constructor(private readonly exchange: Exchange) {}

  /** Returns the number of subscribers of each open channel. */
  counts = () =>
    Object.fromEntries([...this.channels].map(([key, channel]) => [key, channel.clients.size]));

  /** Returns false if the channel doesn't exist. */
  subscribe(client: StreamClient, name: string, top: number): boolean {
    const key = `${client.market} ${name}`;
    const now = this.exchange.now();
    let channel = this.channels.get(key);
    if (!channel) {
      const feed = openFeed(this.exchange.markets, client.market, name);
      if (!feed) return false;
      channel = new Channel(name, feed, now);
      this.channels.set(key, channel);
      this.timer ??= setInterval(() => this.pushDueUpdates(), CHECK_INTERVAL_MS);
    }
    channel.subscribe(client, top, now);
    return true;
  }

  unsubscribe(client: StreamClient, name: string) {
    this.unsubscribeKey(client, `${client.market} ${name}`);
  }

  removeClient(client: StreamClient) {
    for (const key of this.channels.keys()) this.unsubscribeKey(client, key);
  }

  private unsubscribeKey(client: StreamClient, key: string) {
    const channel = this.channels.get(key);
    if (!channel?.clients.delete(client) || channel.clients.size > 0) return;
    this.channels.delete(key);
    if (this.channels.size > 0 || !this.timer) return;
    clearInterval(this.timer);
    this.timer = null;
  }

  private pushDueUpdates() {
    const now = this.exchange.now();
    const { intervalFactor } = this.exchange.conditions;
    for (const channel of this.channels.values()) channel.pushIfDue(now, intervalFactor);
  }
}

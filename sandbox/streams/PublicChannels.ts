import type { Exchange } from '../Exchange';
import { Channel } from './Channel';
import { openFeed } from './openFeed';
import type { StreamClient } from './StreamClient';

const PULSE_MS = 50;

/** Channels with market data. They use no processor time while nobody is subscribed. */
export class PublicChannels {
  private readonly open = new Map<string, Channel>();
  private pulse: NodeJS.Timeout | null = null;

  constructor(private readonly exchange: Exchange) {}

  /** Returns the number of subscribers of each open channel. */
  counts = () =>
    Object.fromEntries([...this.open].map(([key, channel]) => [key, channel.clients.size]));

  /** Returns false if the channel doesn't exist. */
  join(client: StreamClient, name: string, top: number): boolean {
    const key = `${client.market} ${name}`;
    const now = this.exchange.now();
    let channel = this.open.get(key);
    if (!channel) {
      const feed = openFeed(this.exchange.markets, client.market, name);
      if (!feed) return false;
      channel = new Channel(name, feed, now);
      this.open.set(key, channel);
      this.pulse ??= setInterval(() => this.beat(), PULSE_MS);
    }
    channel.join(client, top, now);
    return true;
  }

  leave(client: StreamClient, name: string) {
    this.leaveKey(client, `${client.market} ${name}`);
  }

  forget(client: StreamClient) {
    for (const key of this.open.keys()) this.leaveKey(client, key);
  }

  private leaveKey(client: StreamClient, key: string) {
    const channel = this.open.get(key);
    if (!channel?.clients.delete(client) || channel.clients.size > 0) return;
    this.open.delete(key);
    if (this.open.size > 0 || !this.pulse) return;
    clearInterval(this.pulse);
    this.pulse = null;
  }

  private beat() {
    const now = this.exchange.now();
    const { pace } = this.exchange.conditions;
    for (const channel of this.open.values()) channel.pushIfDue(now, pace);
  }
}

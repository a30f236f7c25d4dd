import type { Feed } from './Feed';
import { Frame } from './Frame';
import type { Payload } from './payload';
import type { StreamClient } from './StreamClient';

/** Public channel with at least one subscriber. */
export class Channel {
  readonly clients = new Set<StreamClient>();
  private nextUpdateAt: number;

  constructor(
    private readonly name: string,
    private readonly feed: Feed,
    now: number,
  ) {
    // A random start, so that channels that were opened together don't all send at the same time.
    this.nextUpdateAt = feed.firstUpdateAt?.(now) ?? now + Math.random() * feed.interval;
  }

  subscribe(client: StreamClient, top: number, now: number) {
    // `update` returns the changes since its last call, so the other subscribers have to receive
    // them before the snapshot.
    if (this.clients.size > 0) this.push(now);
    this.clients.add(client);
    const payload = this.feed.snapshot(now, top);
    if (payload) client.send(this.frame(payload, now, { reply: true }));
  }

  pushIfDue(now: number, intervalFactor: number) {
    if (now < this.nextUpdateAt) return;
    this.nextUpdateAt = Math.max(this.nextUpdateAt + this.feed.interval * intervalFactor, now);
    this.push(now);
  }

  private push(now: number) {
    const payload = this.feed.update(now);
    if (!payload) return;
    const frame = this.frame(payload, now);
    for (const client of this.clients) client.send(frame);
  }

  private frame(payload: Payload, now: number, { reply = false } = {}) {
    const ts = this.feed.usesMicroseconds ? `${Math.trunc(now)}000` : new Date(now).toISOString();
    return new Frame({ channel: this.name, reply, ts, payload });
  }
}

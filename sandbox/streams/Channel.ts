import type { Feed } from './Feed';
import { Frame } from './Frame';
import type { Payload } from './payload';
import type { StreamClient } from './StreamClient';

/** Public channel with at least one subscriber. */
export class Channel {
  readonly clients = new Set<StreamClient>();
  private due: number;

  constructor(
    private readonly name: string,
    private readonly feed: Feed,
    now: number,
  ) {
    // A random start, so that channels that were opened together don't all send at the same time.
    this.due = feed.first?.(now) ?? now + Math.random() * feed.interval;
  }

  join(client: StreamClient, top: number, now: number) {
    // `update` returns the changes since its last call, so the other subscribers have to receive
    // them before the snapshot.
    if (this.clients.size > 0) this.push(now);
    this.clients.add(client);
    const payload = this.feed.snapshot(now, top);
    if (payload) client.send(this.frame(payload, now, true));
  }

  pushIfDue(now: number, pace: number) {
    if (now < this.due) return;
    this.due = Math.max(this.due + this.feed.interval * pace, now);
    this.push(now);
  }

  private push(now: number) {
    const payload = this.feed.update(now);
    if (!payload) return;
    const frame = this.frame(payload, now, false);
    for (const client of this.clients) client.send(frame);
  }

  private frame(payload: Payload, now: number, reply: boolean) {
    const ts = this.feed.microseconds ? `${Math.trunc(now)}000` : new Date(now).toISOString();
    return new Frame({ channel: this.name, reply, ts, payload });
  }
}

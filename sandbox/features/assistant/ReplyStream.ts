export interface StreamEvent {
  readonly name: string;
  readonly data: object;
}

/** Events of a reply that is being written. The reply is completed even if no client reads them. */
export class ReplyStream {
  private readonly events: StreamEvent[] = [];
  private waitingReaders: (() => void)[] = [];
  private isOver = false;

  send(name: string, data: object) {
    this.events.push({ name, data });
    this.wake();
  }

  end() {
    this.isOver = true;
    this.wake();
  }

  /** Yields all events from the first one on, and new ones as soon as they arrive. */
  async *follow(): AsyncGenerator<StreamEvent, void, undefined> {
    for (let next = 0; ; next += 1) {
      while (next >= this.events.length && !this.isOver) {
        await new Promise<void>((resolve) => this.waitingReaders.push(resolve));
      }
      const event = this.events[next];
      if (!event) return;
      yield event;
    }
  }

  private wake() {
    const readers = this.waitingReaders;
    this.waitingReaders = [];
    for (const resolve of readers) resolve();
  }
}

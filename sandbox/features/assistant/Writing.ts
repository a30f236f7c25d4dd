export interface StreamEvent {
  readonly name: string;
  readonly data: object;
}

/** An answer while it is being written. It goes on whether or not anybody follows it. */
export class Writing {
  private readonly events: StreamEvent[] = [];
  private followers: (() => void)[] = [];
  private isOver = false;

  tell(name: string, data: object) {
    this.events.push({ name, data });
    this.wake();
  }

  end() {
    this.isOver = true;
    this.wake();
  }

  /** From the first event on, whenever one comes in. */
  async *follow(): AsyncGenerator<StreamEvent, void, undefined> {
    for (let next = 0; ; next += 1) {
      while (next >= this.events.length && !this.isOver) {
        await new Promise<void>((resolve) => this.followers.push(resolve));
      }
      const event = this.events[next];
      if (!event) return;
      yield event;
    }
  }

  private wake() {
    const waiting = this.followers;
    this.followers = [];
    for (const resolve of waiting) resolve();
  }
}

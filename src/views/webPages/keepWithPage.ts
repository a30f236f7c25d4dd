interface Standing {
  readonly key: string;
  readonly closed: Promise<unknown>;
}

interface Closable {
  close(): void;
}

const kept = new Map<string, Closable>();

/** What a page of the stack shows until it is closed: a sign-out builds the page anew, but not that. */
export function keepWithPage<T extends Closable>({ key, closed }: Standing, open: () => T): T {
  const known = kept.get(key);
  if (known) return known as T;
  const opened = open();
  kept.set(key, opened);
  void closed.then(() => {
    kept.delete(key);
    opened.close();
  });
  return opened;
}

interface Standing {
  readonly key: string;
  readonly closed: Promise<unknown>;
}

interface Closable {
  close(): void;
}

const kept = new Map<string, Closable>();

/**
 * Creates an object once for a page of the app, and closes it when that page is closed. Unlike
 * React state, the object survives a sign-out, which remounts the page.
 */
export function createOncePerPage<T extends Closable>({ key, closed }: Standing, open: () => T): T {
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

interface AppPage {
  readonly key: string;
  readonly closed: Promise<unknown>;
}

interface Closable {
  close(): void;
}

const openObjects = new Map<string, Closable>();

/**
 * Creates an object once for a page of the app, and closes it when that page is closed. Unlike
 * React state, the object survives a sign-out, which remounts the page.
 */
export function createOncePerPage<T extends Closable>(
  { key, closed }: AppPage,
  create: () => T,
): T {
  const existing = openObjects.get(key);
  if (existing) return existing as T;
  const created = create();
  openObjects.set(key, created);
  void closed.then(() => {
    openObjects.delete(key);
    created.close();
  });
  return created;
}

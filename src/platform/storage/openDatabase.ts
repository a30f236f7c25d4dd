export const done = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

/**
 * All that `use` asks for at once. Safari keeps pages that were left: what one of them still had to
 * end would lock out the next, which then finds nobody signed in.
 */
export function inStore<T>(
  database: IDBDatabase,
  name: string,
  mode: IDBTransactionMode,
  use: (store: IDBObjectStore) => T,
): T {
  const transaction = database.transaction(name, mode);
  const used = use(transaction.objectStore(name));
  transaction.commit();
  return used;
}

/** A database with these stores, opened when it is first asked for. */
export function keptDatabase(name: string, stores: readonly string[]) {
  let opened: Promise<IDBDatabase> | null = null;
  const forget = () => {
    opened = null;
  };

  const missingIn = ({ objectStoreNames }: IDBDatabase) =>
    stores.filter((store) => !objectStoreNames.contains(store));

  /** At its present version, unless a new one is asked for. */
  async function openAt(version?: number): Promise<IDBDatabase> {
    const request = indexedDB.open(name, version);
    request.onupgradeneeded = () => {
      for (const store of missingIn(request.result)) request.result.createObjectStore(store);
    };
    const database = await done(request);
    // Safari closes one now and then by itself.
    database.onclose = forget;
    // Another tab has found something missing, and waits.
    database.onversionchange = () => {
      database.close();
      forget();
    };
    return database;
  }

  /** Safari can keep an empty one, or fail once, after a page that was left while it was being created. */
  async function open(): Promise<IDBDatabase> {
    const database = await openAt().catch(() => openAt());
    if (missingIn(database).length === 0) return database;
    database.close();
    return openAt(database.version + 1);
  }

  return (): Promise<IDBDatabase> => {
    if (!opened) {
      opened = open();
      opened.catch(forget);
    }
    return opened;
  };
}

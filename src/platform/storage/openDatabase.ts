export const requestResult = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

/**
 * Commits the transaction as soon as `makeRequests` has made its requests. Safari suspends pages
 * that the user has left: an open transaction would block the next page, which then wouldn't find
 * the signed-in user.
 */
export function runTransaction<T>(
  database: IDBDatabase,
  name: string,
  mode: IDBTransactionMode,
  makeRequests: (store: IDBObjectStore) => T,
): T {
  const transaction = database.transaction(name, mode);
  const result = makeRequests(transaction.objectStore(name));
  transaction.commit();
  return result;
}

/** Returns a function that opens a database with these stores on its first call. */
export function lazyDatabase(name: string, stores: readonly string[]) {
  let opened: Promise<IDBDatabase> | null = null;
  const clearOpened = () => {
    opened = null;
  };

  const missingIn = ({ objectStoreNames }: IDBDatabase) =>
    stores.filter((store) => !objectStoreNames.contains(store));

  /** Opens the current version unless another one is requested. */
  async function openAt(version?: number): Promise<IDBDatabase> {
    const request = indexedDB.open(name, version);
    request.onupgradeneeded = () => {
      for (const store of missingIn(request.result)) request.result.createObjectStore(store);
    };
    const database = await requestResult(request);
    // Safari sometimes closes a database on its own.
    database.onclose = clearOpened;
    // Another tab waits for this, to add a missing store.
    database.onversionchange = () => {
      database.close();
      clearOpened();
    };
    return database;
  }

  /**
   * If a page was closed while it created the database, Safari can keep an empty one, or fail once.
   */
  async function open(): Promise<IDBDatabase> {
    const database = await openAt().catch(() => openAt());
    if (missingIn(database).length === 0) return database;
    database.close();
    return openAt(database.version + 1);
  }

  return (): Promise<IDBDatabase> => {
    if (!opened) {
      opened = open();
      opened.catch(clearOpened);
    }
    return opened;
  };
}

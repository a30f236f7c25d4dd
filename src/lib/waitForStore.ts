interface Store<T> {
  readonly getState: () => T;
  readonly subscribe: (listener: (state: T) => void) => () => void;
}

/** Resolves as soon as `isSo` returns true for the state of the store. */
export async function waitForStore<T>(store: Store<T>, isSo: (state: T) => boolean): Promise<void> {
  if (isSo(store.getState())) return;
  await new Promise<void>((resolve) => {
    const stop = store.subscribe((state) => {
      if (!isSo(state)) return;
      stop();
      resolve();
    });
  });
}

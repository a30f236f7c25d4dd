interface Store<T> {
  readonly getState: () => T;
  readonly subscribe: (listener: (state: T) => void) => () => void;
}

/** Resolves as soon as `matches` returns true for the state of the store. */
export async function waitForStore<T>(
  store: Store<T>,
  matches: (state: T) => boolean,
): Promise<void> {
  if (matches(store.getState())) return;
  await new Promise<void>((resolve) => {
    const stop = store.subscribe((state) => {
      if (!matches(state)) return;
      stop();
      resolve();
    });
  });
}

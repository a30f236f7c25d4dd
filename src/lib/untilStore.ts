interface Store<T> {
  readonly getState: () => T;
  readonly subscribe: (listener: (state: T) => void) => () => void;
}

/** Ends as soon as what a store holds `isSo`. */
export async function untilStore<T>(store: Store<T>, isSo: (state: T) => boolean): Promise<void> {
  if (isSo(store.getState())) return;
  await new Promise<void>((resolve) => {
    const stop = store.subscribe((state) => {
      if (!isSo(state)) return;
      stop();
      resolve();
    });
  });
}

const LONGEST_MS = 2_000;

let tell = () => {};
const isShown = new Promise<void>((resolve) => {
  tell = resolve;
});

export const tellPriceShown = () => tell();

/** A slow phone has enough to do until the first price stands there; without one nothing waits for ever. */
export const whenPriceShown = (): Promise<void> =>
  Promise.race([isShown, new Promise<void>((resolve) => setTimeout(resolve, LONGEST_MS))]);

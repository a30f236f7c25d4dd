const LONGEST_MS = 2_000;

let tell = () => {};
const isShown = new Promise<void>((resolve) => {
  tell = resolve;
});

export const markFirstPriceShown = () => tell();

/**
 * Resolves when the home page shows its first price, or after `LONGEST_MS`. Slow phones need all
 * their power until then, so other work waits for this.
 */
export const waitForFirstPrice = (): Promise<void> =>
  Promise.race([isShown, new Promise<void>((resolve) => setTimeout(resolve, LONGEST_MS))]);

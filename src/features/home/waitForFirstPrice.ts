const MAX_WAIT_MS = 2_000;

let resolveFirstPrice = () => {};
const firstPrice = new Promise<void>((resolve) => {
  resolveFirstPrice = resolve;
});

export const markFirstPriceShown = () => resolveFirstPrice();

/**
 * Resolves when the home page shows its first price, or after `MAX_WAIT_MS`. Slow phones need all
 * their power until then, so other work waits for this.
 */
export const waitForFirstPrice = (): Promise<void> =>
  Promise.race([firstPrice, new Promise<void>((resolve) => setTimeout(resolve, MAX_WAIT_MS))]);

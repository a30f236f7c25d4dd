const failures = new WeakSet<object>();
let unsettled = 0;
let lastFailure = Number.NEGATIVE_INFINITY;

/** Whether a view waits for its script, or has just failed to get it. */
export const lacksPart = (justNowMs: number) =>
  unsettled > 0 || Date.now() - lastFailure < justNowMs;

/** React looks for these marks: what is there already is then drawn at once, without a placeholder. */
export function markSettled<T>(promise: Promise<T>): Promise<T> {
  unsettled += 1;
  const mark = (marks: object) => {
    unsettled -= 1;
    Object.assign(promise, marks);
  };
  promise.then(
    (value) => mark({ status: 'fulfilled', value }),
    (reason) => {
      lastFailure = Date.now();
      if (typeof reason === 'object' && reason) failures.add(reason);
      mark({ status: 'rejected', reason });
    },
  );
  return promise;
}

/** Whether a view has failed because its script couldn't be had, not over what it was to draw. */
export const isLoadFailure = (error: unknown) =>
  typeof error === 'object' && error !== null && failures.has(error);

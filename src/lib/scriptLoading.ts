const loadErrors = new WeakSet<object>();
let pendingLoads = 0;
let lastFailureAt = Number.NEGATIVE_INFINITY;

/**
 * Returns whether a component is waiting for its script, or has failed to load it in the last
 * `recentMs` milliseconds.
 */
export const hasMissingScript = (recentMs: number) =>
  pendingLoads > 0 || Date.now() - lastFailureAt < recentMs;

const trackedLoads = new WeakSet<object>();

/**
 * Registers a script that a component is waiting for, see `hasMissingScript`. Don't use this for
 * preloading: a preloaded script can still be loaded later.
 */
export function trackScriptLoad<T>(promise: Promise<T>): Promise<T> {
  // `markSettled` sets `status` once the script is loaded or has failed.
  if ('status' in promise || trackedLoads.has(promise)) return promise;
  trackedLoads.add(promise);
  pendingLoads += 1;
  const end = () => {
    pendingLoads -= 1;
  };
  promise.then(end, () => {
    end();
    lastFailureAt = Date.now();
  });
  return promise;
}

/**
 * Sets the properties that React checks on a promise. A component that is already loaded then
 * renders immediately, without a placeholder.
 */
export function markSettled<T>(promise: Promise<T>): Promise<T> {
  const mark = (marks: object) => void Object.assign(promise, marks);
  promise.then(
    (value) => mark({ status: 'fulfilled', value }),
    (reason) => {
      if (typeof reason === 'object' && reason) loadErrors.add(reason);
      mark({ status: 'rejected', reason });
    },
  );
  return promise;
}

/**
 * Returns whether a component failed because its script couldn't be loaded, and not because of its
 * data.
 */
export const isScriptLoadError = (error: unknown) =>
  typeof error === 'object' && error !== null && loadErrors.has(error);

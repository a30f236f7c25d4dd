const failures = new WeakSet<object>();
let unsettled = 0;
let lastFailure = Number.NEGATIVE_INFINITY;

/** Whether a view waits for its script, or has just failed to get it. */
export const lacksPart = (justNowMs: number) =>
  unsettled > 0 || Date.now() - lastFailure < justNowMs;

const waitedFor = new WeakSet<object>();

/** For what a view waits for: what is only loaded ahead can still be had later. */
export function noteWait<T>(promise: Promise<T>): Promise<T> {
  if ('status' in promise || waitedFor.has(promise)) return promise;
  waitedFor.add(promise);
  unsettled += 1;
  const end = () => {
    unsettled -= 1;
  };
  promise.then(end, () => {
    end();
    lastFailure = Date.now();
  });
  return promise;
}

/** React looks for these marks: what is there already is then drawn at once, without a placeholder. */
export function markSettled<T>(promise: Promise<T>): Promise<T> {
  const mark = (marks: object) => void Object.assign(promise, marks);
  promise.then(
    (value) => mark({ status: 'fulfilled', value }),
    (reason) => {
      if (typeof reason === 'object' && reason) failures.add(reason);
      mark({ status: 'rejected', reason });
    },
  );
  return promise;
}

/** Whether a view has failed because its script couldn't be had, not over what it was to draw. */
export const isLoadFailure = (error: unknown) =>
  typeof error === 'object' && error !== null && failures.has(error);

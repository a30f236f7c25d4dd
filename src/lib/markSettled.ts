const failures = new WeakSet<object>();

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

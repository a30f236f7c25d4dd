/** React looks for these marks: what is there already is then drawn at once, without a placeholder. */
export function markSettled<T>(promise: Promise<T>): Promise<T> {
  const mark = (marks: object) => void Object.assign(promise, marks);
  promise.then(
    (value) => mark({ status: 'fulfilled', value }),
    (reason) => mark({ status: 'rejected', reason }),
  );
  return promise;
}

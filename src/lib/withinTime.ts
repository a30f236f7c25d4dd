/** Rejects when the answer isn't there in time. Only the waiting ends: what comes later is ignored. */
export function withinTime<T>(answer: Promise<T>, milliseconds: number): Promise<T> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const timeOut = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error('time-out')), milliseconds);
  });
  return Promise.race([answer, timeOut]).finally(() => clearTimeout(timer));
}

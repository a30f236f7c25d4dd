/**
 * Rejects if the promise takes longer than this. The work behind it continues, but its result is
 * ignored.
 */
export function withTimeout<T>(answer: Promise<T>, milliseconds: number): Promise<T> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const timeOut = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error('Timed out')), milliseconds);
  });
  return Promise.race([answer, timeOut]).finally(() => clearTimeout(timer));
}

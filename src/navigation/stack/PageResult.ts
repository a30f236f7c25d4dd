/** The value that a page is closed with, for whoever opened it. */
export interface PageResult {
  readonly promise: Promise<unknown>;
  settle(value: unknown): void;
}

export function createResult(): PageResult {
  let settle: PageResult['settle'] = () => {};
  const promise = new Promise<unknown>((resolve) => {
    settle = resolve;
  });
  return { promise, settle };
}

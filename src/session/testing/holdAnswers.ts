import { expect, vi } from 'vitest';

/**
 * Sends requests whose answers are held back on their way until the function that comes back is
 * called. Requests sent later aren't touched.
 */
export async function holdAnswers(count: number, send: () => void): Promise<() => void> {
  const usual = globalThis.fetch;
  let held = 0;
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
    const response = await usual(...request);
    held += 1;
    await released;
    return response;
  });
  send();
  await expect.poll(() => held).toBe(count);
  vi.stubGlobal('fetch', usual);
  return release;
}

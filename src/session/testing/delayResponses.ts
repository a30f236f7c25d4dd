import { expect, vi } from 'vitest';

/**
 * Runs `send`, which sends `count` requests, and holds back their responses until the returned
 * function is called. Later requests aren't affected.
 */
export async function delayResponses(count: number, send: () => void): Promise<() => void> {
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

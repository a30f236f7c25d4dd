import { expect, vi } from 'vitest';

/**
 * Runs `send`, which sends `count` requests, and delays their responses until the returned function
 * is called. Later requests aren't affected.
 */
export async function delayResponses(count: number, send: () => void): Promise<() => void> {
  const originalFetch = globalThis.fetch;
  let delayedCount = 0;
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
    const response = await originalFetch(...request);
    delayedCount += 1;
    await released;
    return response;
  });
  send();
  await expect.poll(() => delayedCount).toBe(count);
  vi.stubGlobal('fetch', originalFetch);
  return release;
}

import { vi } from 'vitest';

/**
 * Holds back the responses to requests that contain `part` in their URL or body. Returns the
 * function that releases them.
 */
export function holdResponse(part: string): () => void {
  const { fetch } = window;
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  vi.spyOn(window, 'fetch').mockImplementation(async (input, init) => {
    const response = await fetch(input, init);
    if (`${input} ${init?.body}`.includes(part)) await released;
    return response;
  });
  return release;
}

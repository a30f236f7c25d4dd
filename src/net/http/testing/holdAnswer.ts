import { vi } from 'vitest';

/**
 * Requests with this in their address or body arrive; their answers wait until the function is called
 * that comes back.
 */
export function holdAnswer(part: string): () => void {
  const { fetch } = window;
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  vi.spyOn(window, 'fetch').mockImplementation(async (input, init) => {
    const answer = await fetch(input, init);
    if (`${input} ${init?.body}`.includes(part)) await released;
    return answer;
  });
  return release;
}

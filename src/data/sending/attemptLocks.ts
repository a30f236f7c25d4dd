/**
 * IDs of the attempts that this tab handles. The tab also holds a Web Lock for each of them.
 * Browsers release it when the tab closes or crashes, so other tabs, or the app after a restart,
 * know whether a tab still waits for the response.
 */
const handledIds = new Set<string>();

const lockNameOf = (id: string) => `onItsWay:${id}`;

/**
 * Marks an attempt as handled by this tab. Returns a function that releases it, and resolves when
 * other tabs can take over.
 */
export function claimAttempt(id: string): () => Promise<void> {
  handledIds.add(id);
  let releaseLock = () => {};
  const released = new Promise<void>((resolve) => {
    releaseLock = resolve;
  });
  const lockReleased = globalThis.navigator?.locks
    ?.request(lockNameOf(id), () => released)
    .catch(() => {});
  return async () => {
    handledIds.delete(id);
    releaseLock();
    await lockReleased;
  };
}

/** Returns whether this tab waits for the response or shows the outcome. */
export const isHandledByThisTab = (id: string) => handledIds.has(id);

/** Runs `handle` unless another open tab already handles the attempt. */
export async function takeOverAttempt(id: string, handle: () => Promise<void>): Promise<void> {
  handledIds.add(id);
  let run: Promise<void> | undefined;
  const runOnce = () => (run ??= handle());
  try {
    const { locks } = globalThis.navigator ?? {};
    if (!locks) return await handle();
    const request = locks.request(lockNameOf(id), { ifAvailable: true }, async (lock) => {
      if (lock) await runOnce();
    });
    // Browsers that block all cookies refuse locks, too. `handle` isn't run again if it has failed.
    await request.catch(runOnce);
  } finally {
    handledIds.delete(id);
  }
}

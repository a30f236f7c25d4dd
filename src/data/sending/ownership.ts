/**
 * Ids of the attempts that this tab handles. The tab also holds a Web Lock for each of them.
 * Browsers release it when the tab closes or crashes, so other tabs, or the app after a restart,
 * know whether a tab still waits for the response.
 */
const lookedAfter = new Set<string>();

const nameOf = (id: string) => `onItsWay:${id}`;

/**
 * Marks an attempt as handled by this tab. Returns a function that releases it, and resolves when
 * other tabs can take over.
 */
export function claimAttempt(id: string): () => Promise<void> {
  lookedAfter.add(id);
  let end = () => {};
  const done = new Promise<void>((resolve) => {
    end = resolve;
  });
  const isFree = globalThis.navigator?.locks?.request(nameOf(id), () => done).catch(() => {});
  return async () => {
    lookedAfter.delete(id);
    end();
    await isFree;
  };
}

/** Returns whether this tab waits for the response or shows the outcome. */
export const isLookedAfterHere = (id: string) => lookedAfter.has(id);

/** Runs `lookAfter` unless another open tab already handles the attempt. */
export async function takeOver(id: string, lookAfter: () => Promise<void>): Promise<void> {
  lookedAfter.add(id);
  let run: Promise<void> | undefined;
  const runOnce = () => (run ??= lookAfter());
  try {
    const { locks } = globalThis.navigator ?? {};
    if (!locks) return await lookAfter();
    const request = locks.request(nameOf(id), { ifAvailable: true }, async (lock) => {
      if (lock) await runOnce();
    });
    // Browsers that block all cookies refuse locks, too. `lookAfter` isn't run again if it has
    // failed.
    await request.catch(runOnce);
  } finally {
    lookedAfter.delete(id);
  }
}

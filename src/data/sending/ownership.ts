/**
 * Which page looks after a change. A lock ends with the page that holds it, however that ends: so
 * another tab, or the app after a restart, knows whether anybody still waits for the answer.
 */
const lookedAfter = new Set<string>();

const nameOf = (id: string) => `onItsWay:${id}`;

/** For the page that sends it. Answers how to let go, which ends as soon as others can take over. */
export function keepAlive(id: string): () => Promise<void> {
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

/** Whether this page waits for the answer, or tells it. */
export const isLookedAfterHere = (id: string) => lookedAfter.has(id);

/** Runs `lookAfter` unless another page that is still open does that already. */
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
    // Browsers that block all cookies refuse locks, too. `lookAfter` isn't run again if it has failed.
    await request.catch(runOnce);
  } finally {
    lookedAfter.delete(id);
  }
}

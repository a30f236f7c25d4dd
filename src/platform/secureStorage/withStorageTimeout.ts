import { withTimeout } from '@/lib/withTimeout';

/** Maximum time to wait for the device's storage. After that, the app continues without it. */
const PATIENCE_MS = 500;

let hangs = false;

/**
 * Waits for the device's storage, and rejects if it takes too long. Later calls then don't wait at
 * all, until the storage has responded.
 */
export async function withStorageTimeout<T>(work: Promise<T>, patience = PATIENCE_MS): Promise<T> {
  let isOver = false;
  const end = () => {
    isOver = true;
    hangs = false;
  };
  work.then(end, end);
  try {
    return await withTimeout(work, hangs ? 0 : patience);
  } finally {
    hangs = !isOver;
  }
}

import { withTimeout } from '@/lib/withTimeout';

/** Maximum time to wait for the device's storage. After that, the app continues without it. */
const TIMEOUT_MS = 500;

let isUnresponsive = false;

/**
 * Waits for the device's storage, and rejects if it takes too long. Later calls then don't wait at
 * all, until the storage has responded.
 */
export async function withStorageTimeout<T>(work: Promise<T>, timeout = TIMEOUT_MS): Promise<T> {
  let isSettled = false;
  const onSettled = () => {
    isSettled = true;
    isUnresponsive = false;
  };
  work.then(onSettled, onSettled);
  try {
    return await withTimeout(work, isUnresponsive ? 0 : timeout);
  } finally {
    isUnresponsive = !isSettled;
  }
}

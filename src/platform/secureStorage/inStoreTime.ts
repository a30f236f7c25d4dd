import { withinTime } from '@/lib/withinTime';

/** A device that is slower than that holds nothing up. */
const PATIENCE_MS = 500;

let hangs = false;

/** Whoever has waited in vain for the device doesn't wait for it again, until it has answered. */
export async function inStoreTime<T>(work: Promise<T>, patience = PATIENCE_MS): Promise<T> {
  let isOver = false;
  const end = () => {
    isOver = true;
    hangs = false;
  };
  work.then(end, end);
  try {
    return await withinTime(work, hangs ? 0 : patience);
  } finally {
    hangs = !isOver;
  }
}

import { errorText, log } from '@/platform/log';

const waiting = new Set<() => void>();
let scheduled = false;

/** Node.js has no frames to draw. */
const onNextFrame = (run: () => void) =>
  typeof requestAnimationFrame === 'function' ? requestAnimationFrame(run) : setTimeout(run, 16);

function callAll() {
  scheduled = false;
  const calls = [...waiting];
  waiting.clear();
  for (const call of calls) {
    try {
      call();
    } catch (error) {
      log.error(`live value: ${errorText(error)}`);
    }
  }
}

/** Calls in the next animation frame, once however often it is asked: React then draws all changes together. */
export function callInNextFrame(call: () => void) {
  waiting.add(call);
  if (scheduled) return;
  scheduled = true;
  onNextFrame(callAll);
}

export const cancelCall = (call: () => void) => waiting.delete(call);

import { watchPlace } from '../overlays/watchPlace';
import { showLoading } from './showLoading';

/** Ends what somebody has begun and left. Nobody has to handle it: there is nothing to tell. */
export class HasGone extends Error {
  override readonly name = 'HasGone';
}

/**
 * Covers what is on top until the answer is there, or the user goes back. Whoever has left it by then gets
 * none: nothing opens over what he is at now. Sign-ins, which lead to other pages by themselves, take
 * `showLoading`. A photo for a form is a step of it: who gives that up stays at the form.
 */
export async function whileLoading<T>(answer: Promise<T>, { isStep = false } = {}): Promise<T> {
  const isHere = watchPlace();
  await new Promise<void>((onEnd) => {
    void Promise.allSettled([answer]).then(showLoading({ isStep, onEnd }));
  });
  if (!isHere()) throw new HasGone();
  return answer;
}

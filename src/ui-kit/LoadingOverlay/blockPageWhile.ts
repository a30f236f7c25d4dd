import { createStillHereCheck } from '../overlays/createStillHereCheck';
import { showLoading } from './showLoading';

/**
 * Thrown when the user has left before the response arrived, to cancel what they had started.
 * Needn't be caught, as there is nothing to report.
 */
export class UserLeftError extends Error {
  override readonly name = 'UserLeftError';
}

/**
 * Blocks the page, sheet or dialog on top until `response` settles or the user goes back. Throws
 * `UserLeftError` if the user has gone back, so that nothing opens over the page where they are
 * now. Sign-ins, which open other pages themselves, use `showLoading` instead.
 *
 * With `staysOnPage`, going back cancels only the wait, and the user stays on the page. For example
 * while a photo for a form is uploaded.
 */
export async function blockPageWhile<T>(
  response: Promise<T>,
  { staysOnPage = false } = {},
): Promise<T> {
  const isStillHere = createStillHereCheck();
  await new Promise<void>((onEnd) => {
    const unblock = showLoading({ staysOnPage, onEnd });
    void Promise.allSettled([response]).then(unblock);
  });
  if (!isStillHere()) throw new UserLeftError();
  return response;
}

import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showToast } from '@/ui-kit/Toast/showToast';

/**
 * For `checkBeforeSending`. Returns whether the action can be sent, and shows the reason if not.
 * `check` resolves to that reason, to '' if the page already displays it, or to null if the action
 * can be sent. `check` itself must not show messages: users who have left the page would see them,
 * too.
 */
export async function passesCheckOrNotify(check: Promise<string | null>): Promise<boolean> {
  const problem = await blockPageWhile(check);
  showToast(problem);
  return problem === null;
}

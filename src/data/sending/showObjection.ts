import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showToast } from '@/ui-kit/Toast/showToast';

/**
 * For `checkBeforeSending`. Returns false and shows the reason if the action must not be sent.
 * `check` resolves to that reason, to '' if the page already displays it, or to null if the action
 * can be sent. `check` itself must not show messages: users who have left the page would see them,
 * too.
 */
export async function showObjection(check: Promise<string | null>): Promise<boolean> {
  const objection = await blockPageWhile(check);
  showToast(objection);
  return objection === null;
}

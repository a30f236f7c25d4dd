import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showToast } from '@/ui-kit/Toast/showToast';

/**
 * For `checkBeforeSending`. Returns false and shows the reason if the action must not be sent.
 * `look` resolves to that reason, to '' if the page already displays it, or to null if the action
 * can be sent. `look` itself must not show messages: users who have left the page would see them,
 * too.
 */
export async function showObjection(look: Promise<string | null>): Promise<boolean> {
  const objection = await blockPageWhile(look);
  showToast(objection);
  return objection === null;
}

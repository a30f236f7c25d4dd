import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { showToast } from '@/ui-kit/Toast/showToast';

/**
 * For `mayLeave`. The look answers why nothing may leave, '' where the page shows that, or null: what it said
 * by itself would also reach who has gone back, at another page.
 */
export async function isUnopposedOrTell(look: Promise<string | null>): Promise<boolean> {
  const objection = await whileLoading(look);
  showToast(objection);
  return objection === null;
}

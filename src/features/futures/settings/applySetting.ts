import type { ApiResult } from '@/net/http';
import { responseIsSuccess } from '@/net/http';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { showToast } from '@/ui-kit/Toast/showToast';

/** Waits for the answer to a change of settings, and tells a refusal. True when the change holds. */
export async function applySetting(answer: Promise<ApiResult<unknown>>): Promise<boolean> {
  const result = await whileLoading(answer);
  if (responseIsSuccess(result)) return true;
  showToast(result.msg);
  return false;
}

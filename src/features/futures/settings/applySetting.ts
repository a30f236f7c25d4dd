import type { QueryClient } from '@tanstack/react-query';
import { type Contract, type FuturesUserConfig, hasSettings } from '@/data/futures/account';
import { type ApiResult, responseIsSuccess } from '@/net/http';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { showToast } from '@/ui-kit/Toast/showToast';

interface Setting {
  readonly client: QueryClient;
  readonly contract: Contract;
  readonly wanted: Partial<FuturesUserConfig>;
  readonly onRefused?: (refusal: ApiResult<unknown>) => unknown;
}

/**
 * Waits for the answer to a change of settings, and tells a refusal. True when the change holds: an
 * answer can be lost, the settings themselves can't.
 */
export async function applySetting(
  answer: Promise<ApiResult<unknown>>,
  { client, contract, wanted, onRefused = ({ msg }) => showToast(msg) }: Setting,
): Promise<boolean> {
  const holds = async (result: ApiResult<unknown>) => {
    if (responseIsSuccess(result) || (await hasSettings(client, contract, wanted))) return true;
    onRefused(result);
    return false;
  };
  return whileLoading(answer.then(holds));
}

import type { QueryClient } from '@tanstack/react-query';
import { type Contract, editPageConfig, type FuturesUserConfig } from '@/data/futures/account';
import { errorText, log } from '@/platform/log';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { applySettings } from './applySettings';

/** Changes what holds for all contracts; true when that has come about. `contract` is one to ask by. */
export async function changePageConfig(
  client: QueryClient,
  contract: Contract,
  wanted: Partial<Pick<FuturesUserConfig, 'positionModel' | 'expireTime'>>,
  options: { readonly isTap?: boolean } = {},
): Promise<boolean> {
  const change = await whileLoading(editPageConfig(client, contract, wanted)).catch((error) => {
    log.warning(`futures settings unknown: ${errorText(error)}`);
  });
  if (change) return applySettings(client, change, options);
  showToast(l10nTranslate('common_networkError'));
  return false;
}

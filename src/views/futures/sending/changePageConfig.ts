import type { QueryClient } from '@tanstack/react-query';
import { type Contract, editPageConfig, type FuturesUserConfig } from '@/data/futures/account';
import { errorText, log } from '@/platform/log';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { applySettings } from './applySettings';

function tellUnknown(error: unknown) {
  log.warning(`futures settings unknown: ${errorText(error)}`);
  showToast(l10nTranslate('common_networkError'));
}

/** Changes what holds for all contracts; true when that has come about. `contract` is one to ask by. */
export const changePageConfig = (
  client: QueryClient,
  contract: Contract,
  wanted: Partial<Pick<FuturesUserConfig, 'positionModel' | 'expireTime'>>,
  options: { readonly isTap?: boolean } = {},
): Promise<boolean> =>
  applySettings(client, editPageConfig(client, contract, wanted, tellUnknown), options);

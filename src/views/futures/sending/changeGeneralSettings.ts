import type { QueryClient } from '@tanstack/react-query';
import {
  type Contract,
  changeGeneralSettingsAction,
  type FuturesUserConfig,
} from '@/data/futures/account';
import { applySettings } from './applySettings';

/**
 * Changes settings that apply to all contracts. Returns whether the change was made. `contract` can
 * be any contract: it is only needed to fetch the current settings.
 */
export const changeGeneralSettings = (
  client: QueryClient,
  contract: Contract,
  changes: Partial<Pick<FuturesUserConfig, 'positionModel' | 'expireTime'>>,
  options: { readonly isTap?: boolean } = {},
): Promise<boolean> =>
  applySettings(client, changeGeneralSettingsAction(client, contract, changes), options);

import type { QueryClient } from '@tanstack/react-query';
import { type Contract, editPageConfig, type FuturesUserConfig } from '@/data/futures/account';
import { applySettings } from './applySettings';

/** Changes what holds for all contracts; true when that has come about. `contract` is one to ask by. */
export const changePageConfig = (
  client: QueryClient,
  contract: Contract,
  wanted: Partial<Pick<FuturesUserConfig, 'positionModel' | 'expireTime'>>,
  options: { readonly isTap?: boolean } = {},
): Promise<boolean> => applySettings(client, editPageConfig(client, contract, wanted), options);

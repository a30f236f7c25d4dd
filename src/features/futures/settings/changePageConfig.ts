import type { QueryClient } from '@tanstack/react-query';
import {
  type Contract,
  editPageConfig,
  type FuturesUserConfig,
  updateConfigs,
} from '@/data/futures/account';
import { applySetting } from './applySetting';

/** Changes what holds for all contracts. `contract` is one to ask by. */
export async function changePageConfig(
  client: QueryClient,
  contract: Contract,
  wanted: Partial<Pick<FuturesUserConfig, 'positionModel' | 'expireTime'>>,
) {
  const answer = editPageConfig(client, contract, wanted);
  if (await applySetting(answer, { client, contract, wanted })) updateConfigs(client, wanted);
}

import type { QueryClient } from '@tanstack/react-query';
import { deepEquals } from '@/lib/deepEquals';
import { anything } from '@/lib/read';
import { type ApiResult, failure, post, RequestError } from '@/net/http';
import type { MarginMode, PositionSplitMode } from './FuturesPosition';
import type { FuturesUserConfig, PositionMode } from './FuturesUserConfig';
import { type Contract, futuresQueries, type PositionUnit } from './settingsQueries';

type Answer = Promise<ApiResult<unknown>>;

const send = (path: string, body: object): Answer => post(path, { body, read: anything });

/** Positions follow: with less leverage more margin goes into them. */
export const editLeverage = ({ record }: Contract, long: number, short: number): Answer =>
  send('/futures/api/user/level_edit', {
    contractId: record.id,
    nowLevel: String(long),
    sellLeverage: String(short),
  });

/** The exchange's refusal to split positions of a lead trader, or of who has applied to be one. */
export const LEAD_TRADER = '110017';

export const editMarginMode = (
  { record }: Contract,
  marginMode: MarginMode,
  splitMode: PositionSplitMode,
): Answer =>
  send('/futures/api/user/margin_model_edit_v2', {
    contractId: record.id,
    marginModel: marginMode === 'cross' ? 1 : 2,
    mergeSplitFlag: splitMode === 'separate' ? 2 : 1,
  });

const askConfig = (client: QueryClient, contract: Contract): Promise<FuturesUserConfig> =>
  client.fetchQuery({ ...futuresQueries.config(contract), staleTime: 0 });

/** Whether the exchange has these settings now: it tells where the answer to a change was lost. */
export const hasSettings = async (
  client: QueryClient,
  contract: Contract,
  wanted: Partial<FuturesUserConfig>,
): Promise<boolean> => {
  const config = await askConfig(client, contract).catch(() => null);
  return config !== null && deepEquals({ ...config, ...wanted }, config);
};

interface PageConfig {
  readonly positionModel: PositionMode;
  readonly expireTime: number;
}

/**
 * These are sent together. What stays as it is is asked for before: another device may have changed
 * it, and would lose that.
 */
export async function editPageConfig(
  client: QueryClient,
  contract: Contract,
  change: Partial<PageConfig>,
): Answer {
  try {
    const [config, unit] = await Promise.all([
      askConfig(client, contract),
      client.fetchQuery(futuresQueries.positionUnit),
    ]);
    const { positionModel, expireTime } = { ...config, ...change };
    return await send('/futures/api/user/edit_user_page_config', {
      positionModel: positionModel === 'oneWay' ? 1 : 2,
      expireTime,
      isShowOriginNum: unit === 'base',
      pcSecondConfirm: 1,
      coUnit: 1,
      contractId: 1,
      positionSound: 1,
    });
  } catch (error) {
    if (error instanceof RequestError) return failure(error.code, error.msg);
    throw error;
  }
}

export const editPositionUnit = ({ record }: Contract, unit: PositionUnit): Answer =>
  send('/futures/api/user/edit_position_display_mode', {
    contractId: record.id,
    positionDisplayMode: unit === 'base' ? 0 : 1,
  });

import { anything } from '@/lib/read';
import { type ApiResult, post } from '@/net/http';
import type { MarginMode, PositionSplitMode } from './FuturesPosition';
import type { FuturesUserConfig, PositionMode } from './FuturesUserConfig';
import type { Contract, PositionUnit } from './settingsQueries';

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

interface PageConfig {
  readonly positionModel: PositionMode;
  readonly expireTime: number;
}

/** These are sent together: what stays as it is comes from the present settings. */
export const editPageConfig = (
  { positionModel, expireTime }: FuturesUserConfig,
  unit: PositionUnit,
  change: Partial<PageConfig>,
): Answer => {
  const next = { positionModel, expireTime, ...change };
  return send('/futures/api/user/edit_user_page_config', {
    positionModel: next.positionModel === 'oneWay' ? 1 : 2,
    expireTime: next.expireTime,
    isShowOriginNum: unit === 'base',
    pcSecondConfirm: 1,
    coUnit: 1,
    contractId: 1,
    positionSound: 1,
  });
};

export const editPositionUnit = ({ record }: Contract, unit: PositionUnit): Answer =>
  send('/futures/api/user/edit_position_display_mode', {
    contractId: record.id,
    positionDisplayMode: unit === 'base' ? 0 : 1,
  });

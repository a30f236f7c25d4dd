import type { QueryClient } from '@tanstack/react-query';
import { type Action, DECIDING_MS, isUnopposedOrTell, type LookUp } from '@/data/sending';
import { SECOND } from '@/lib/dates';
import { anything } from '@/lib/read';
import { withinTime } from '@/lib/withinTime';
import { failureText } from '@/net/http';
import { errorText, log } from '@/platform/log';
import { codeOfMargin, type MarginMode, type PositionSplitMode } from './FuturesPosition';
import type { FuturesUserConfig, PositionMode } from './FuturesUserConfig';
import { findPositionUnit, findSettings } from './settings.lookUp';
import { type Contract, futuresQueries, type PositionUnit } from './settingsQueries';

const change = (key: string, path: string, body: object, find: LookUp): Action<unknown> => ({
  key,
  path,
  body,
  read: anything,
  find,
});

/** One at a time: each of them is sent together with what the others have left. */
const PAGE_CONFIG = 'futuresSettings';

/** What a change sends, and what holds once it has come about. */
export interface SettingsChange {
  readonly action: Action<unknown>;
  readonly settings: Partial<FuturesUserConfig>;
}

/** Positions follow: with less leverage more margin goes into them. */
export function editLeverage(
  { record, symbol }: Contract,
  long: number,
  short: number,
): SettingsChange {
  const contractId = record.id;
  const settings = { nowLevel: long, sellNowLevel: short };
  const body = { contractId, nowLevel: String(long), sellLeverage: String(short) };
  const find = findSettings({ contractId, settings, shown: symbol });
  return {
    settings,
    action: change(`leverage ${contractId}`, '/futures/api/user/level_edit', body, find),
  };
}

/** The exchange's refusal to split positions of a lead trader, or of who has applied to be one. */
export const LEAD_TRADER = '110017';

/** What opens a position waits for it: its margin would be held in the old way. */
export const marginModeKey = (contractId: number) => `margin mode ${contractId}`;

export function editMarginMode(
  { record, symbol }: Contract,
  marginModel: MarginMode,
  mergeSplitFlag: PositionSplitMode,
): SettingsChange {
  const contractId = record.id;
  const settings = { marginModel, mergeSplitFlag };
  const body = {
    contractId,
    marginModel: codeOfMargin(marginModel),
    mergeSplitFlag: mergeSplitFlag === 'separate' ? 2 : 1,
  };
  const find = findSettings({ contractId, settings, shown: symbol });
  const path = '/futures/api/user/margin_model_edit_v2';
  return { settings, action: change(marginModeKey(contractId), path, body, find) };
}

/** Where answers take too long, the next try finds the last one's. */
const STILL_TRUE_MS = 10 * SECOND;

interface PageConfig {
  readonly positionModel: PositionMode;
  readonly expireTime: number;
}

/**
 * These are sent together. What stays as it is is asked for right before they leave: another device
 * may have changed it, and would lose that. `contract` is one to ask by. When the exchange doesn't
 * tell, nothing leaves.
 */
export function editPageConfig(
  client: QueryClient,
  contract: Contract,
  settings: Partial<PageConfig>,
): SettingsChange {
  const body = { pcSecondConfirm: 1, coUnit: 1, contractId: 1, positionSound: 1 };
  const complete = async () => {
    const [config, unit] = await Promise.all([
      client.fetchQuery({ ...futuresQueries.config(contract), staleTime: STILL_TRUE_MS }),
      client.fetchQuery(futuresQueries.positionUnit),
    ]);
    const { positionModel, expireTime } = { ...config, ...settings };
    Object.assign(body, {
      positionModel: positionModel === 'oneWay' ? 1 : 2,
      expireTime,
      isShowOriginNum: unit === 'base',
    });
    return null;
  };
  const mayLeave = () =>
    isUnopposedOrTell(
      withinTime(complete(), DECIDING_MS).catch((error) => {
        log.warning(`futures settings unknown: ${errorText(error)}`);
        return failureText(error);
      }),
    );
  const find = findSettings({ contractId: contract.record.id, settings });
  const action = change(PAGE_CONFIG, '/futures/api/user/edit_user_page_config', body, find);
  return { settings, action: { ...action, mayLeave, decides: true } };
}

export const editPositionUnit = (contract: Contract, unit: PositionUnit): Action<unknown> =>
  change(
    PAGE_CONFIG,
    '/futures/api/user/edit_position_display_mode',
    { contractId: contract.record.id, positionDisplayMode: unit === 'base' ? 0 : 1 },
    findPositionUnit({ unit, shown: contract[unit] }),
  );

import type { QueryClient } from '@tanstack/react-query';
import { type Action, type LookUp, passesCheckOrNotify, SLOW_CHECK_LIMIT_MS } from '@/data/sending';
import { SECOND } from '@/lib/dates';
import { anything } from '@/lib/read';
import { withTimeout } from '@/lib/withTimeout';
import { loadErrorText } from '@/net/http';
import { describeError, log } from '@/platform/log';
import { type MarginMode, marginModeCode, type PositionSplitMode } from './FuturesPosition';
import type { FuturesUserConfig, PositionMode } from './FuturesUserConfig';
import { futuresSettingsLookUp, positionUnitLookUp } from './settings.lookUp';
import { type Contract, futuresQueries, type PositionUnit } from './settingsQueries';

const createSettingAction = (
  key: string,
  path: string,
  body: object,
  lookUp: LookUp,
): Action<unknown> => ({
  key,
  path,
  body,
  read: anything,
  lookUp,
});

/**
 * Common key of these settings, as they must be changed one after the other: a request for one
 * setting can also contain the current values of the others.
 */
const GENERAL_SETTINGS_KEY = 'futuresSettings';

/** Action that changes settings, and the settings that apply once it has succeeded. */
export interface SettingsChange {
  readonly action: Action<unknown>;
  readonly settings: Partial<FuturesUserConfig>;
}

/**
 * Returns the action that sets the leverage, also of open positions. Lower leverage moves more
 * margin into them.
 */
export function changeLeverageAction(
  { record, symbol }: Contract,
  long: number,
  short: number,
): SettingsChange {
  const contractId = record.id;
  const settings = { nowLevel: long, sellNowLevel: short };
  const body = { contractId, nowLevel: String(long), sellLeverage: String(short) };
  const lookUp = futuresSettingsLookUp({ contractId, settings, shown: symbol });
  return {
    settings,
    action: createSettingAction(
      `leverage ${contractId}`,
      '/futures/api/user/level_edit',
      body,
      lookUp,
    ),
  };
}

/**
 * Error code: lead traders, and users who have applied to become one, can't use separate positions.
 */
export const LEAD_TRADER_ERROR_CODE = '110017';

/**
 * Returns the key for changing the margin mode. Orders that open a position wait for this action,
 * as they would otherwise use the old mode.
 */
export const marginModeKey = (contractId: number) => `margin mode ${contractId}`;

export function changeMarginModeAction(
  { record, symbol }: Contract,
  marginModel: MarginMode,
  mergeSplitFlag: PositionSplitMode,
): SettingsChange {
  const contractId = record.id;
  const settings = { marginModel, mergeSplitFlag };
  const body = {
    contractId,
    marginModel: marginModeCode(marginModel),
    mergeSplitFlag: mergeSplitFlag === 'separate' ? 2 : 1,
  };
  const lookUp = futuresSettingsLookUp({ contractId, settings, shown: symbol });
  const path = '/futures/api/user/margin_model_edit_v2';
  return { settings, action: createSettingAction(marginModeKey(contractId), path, body, lookUp) };
}

/**
 * Time for which fetched settings can be reused. If they arrive too late for one attempt, the next
 * attempt finds them in the cache.
 */
const REUSE_SETTINGS_MS = 10 * SECOND;

interface GeneralSettings {
  readonly positionModel: PositionMode;
  readonly expireTime: number;
}

/**
 * Returns the action that changes settings of all contracts. Its request must contain all of them,
 * so the unchanged ones are fetched right before it is sent: another device may have changed them.
 * If they can't be fetched, nothing is sent. `contract` can be any contract, and is only needed to
 * fetch them.
 */
export function changeGeneralSettingsAction(
  client: QueryClient,
  contract: Contract,
  settings: Partial<GeneralSettings>,
): SettingsChange {
  // The exchange requires these fields, but the app doesn't use them. The others are added right
  // before the request is sent.
  const body = { pcSecondConfirm: 1, coUnit: 1, contractId: 1, positionSound: 1 };
  /** Resolves to null, so that `passesCheckOrNotify` lets the request be sent. */
  const completeBody = async () => {
    const [config, unit] = await Promise.all([
      client.fetchQuery({ ...futuresQueries.config(contract), staleTime: REUSE_SETTINGS_MS }),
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
  const checkBeforeSending = () =>
    passesCheckOrNotify(
      withTimeout(completeBody(), SLOW_CHECK_LIMIT_MS).catch((error) => {
        log.warning(`Loading the current futures settings failed: ${describeError(error)}`);
        return loadErrorText(error);
      }),
    );
  const lookUp = futuresSettingsLookUp({ contractId: contract.record.id, settings });
  const action = createSettingAction(
    GENERAL_SETTINGS_KEY,
    '/futures/api/user/edit_user_page_config',
    body,
    lookUp,
  );
  return { settings, action: { ...action, checkBeforeSending, hasSlowCheck: true } };
}

export const setPositionUnitAction = (contract: Contract, unit: PositionUnit): Action<unknown> =>
  createSettingAction(
    GENERAL_SETTINGS_KEY,
    '/futures/api/user/edit_position_display_mode',
    { contractId: contract.record.id, positionDisplayMode: unit === 'base' ? 0 : 1 },
    positionUnitLookUp({ unit, shown: contract[unit] }),
  );

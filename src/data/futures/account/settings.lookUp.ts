import { loadSymbols } from '@/data/markets';
import { defineLookUp, titleWith } from '@/data/sending';
import { deepEquals } from '@/lib/deepEquals';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { symbolOfContract } from './FuturesPosition';
import type { FuturesUserConfig } from './FuturesUserConfig';
import { marginModeTextKey, positionModeTextKey } from './modeTextKeys';
import { fetchFuturesConfig, fetchPositionUnit, type PositionUnit } from './settingsQueries';

const COMMON_FIELDS = {
  title: () => l10nTranslate('sending_futuresSettings'),
  openRecords: () => push('/futures/settings'),
  isSetting: true,
};

interface RequestedSettings {
  /** Contract whose settings are fetched. Needed even for settings that apply to all contracts. */
  readonly contractId: number;
  readonly settings: Partial<FuturesUserConfig>;
  /**
   * Symbol of the contract, for the title. After a restart, the list of contracts isn't loaded yet.
   */
  readonly shown?: string;
}

/** Returns the name of the setting, as on the page where it is changed, and its new value. */
function titleOf({ contractId, settings, shown }: RequestedSettings): string {
  const { nowLevel, sellNowLevel, marginModel, positionModel, expireTime } = settings;
  const symbol = shown ?? symbolOfContract(contractId);
  if (nowLevel) {
    const levels = [...new Set([nowLevel, sellNowLevel])].map((level) => `${level}X`).join(' / ');
    return `${l10nTranslate('trade_leverage')} ${symbol} ${levels}`;
  }
  if (marginModel) {
    const mode = marginModeTextKey(marginModel, settings.mergeSplitFlag ?? null);
    return titleWith(`${l10nTranslate('trade_tradeMode')} ${symbol}`.trim(), l10nTranslate(mode));
  }
  if (positionModel) {
    const mode = l10nTranslate(positionModeTextKey(positionModel));
    return titleWith(l10nTranslate('trade_settingsMargin'), mode);
  }
  if (expireTime) {
    const days = l10nTranslate('trade_daysCount', { days: expireTime });
    return titleWith(l10nTranslate('trade_planTpSlExp'), days);
  }
  return COMMON_FIELDS.title();
}

/**
 * Compares the current settings with the requested ones, to find out whether a change went through.
 */
export const futuresSettingsLookUp = defineLookUp('futuresSettings', {
  ...COMMON_FIELDS,
  title: titleOf,
  async find({ contractId, settings }: RequestedSettings) {
    const contracts = [...(await loadSymbols('future')).values()];
    const contract = contracts.find(({ record }) => record.id === contractId);
    if (!contract) throw new Error('The contract is not in the list of symbols');
    const currentSettings = await fetchFuturesConfig(contract);
    return deepEquals({ ...currentSettings, ...settings }, currentSettings);
  },
});

interface RequestedUnit {
  readonly unit: PositionUnit;
  /** Coin that the unit stands for, in the contract where the user chose it. */
  readonly shown?: string;
}

export const positionUnitLookUp = defineLookUp('positionUnit', {
  ...COMMON_FIELDS,
  title: ({ shown }: RequestedUnit) => titleWith(l10nTranslate('trade_choosePositionUnit'), shown),
  find: async ({ unit }) => (await fetchPositionUnit()) === unit,
});

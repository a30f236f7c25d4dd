import { loadSymbols } from '@/data/markets';
import { defineLookUp, titleWith } from '@/data/sending';
import { deepEquals } from '@/lib/deepEquals';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { symbolOfContract } from './FuturesPosition';
import type { FuturesUserConfig } from './FuturesUserConfig';
import { marginModeTextKey, positionModeTextKey } from './modeTextKeys';
import { fetchFuturesConfig, fetchPositionUnit, type PositionUnit } from './settingsQueries';

const shared = {
  title: () => l10nTranslate('sending_futuresSettings'),
  openRecords: () => push('/futures/settings'),
  isSetting: true,
};

interface Wanted {
  /** Contract whose settings are fetched. Needed even for settings that apply to all contracts. */
  readonly contractId: number;
  readonly settings: Partial<FuturesUserConfig>;
  /**
   * Symbol of the contract, for the title. After a restart, the list of contracts isn't loaded yet.
   */
  readonly shown?: string;
}

/** Returns the name of the setting, as on the page where it is changed, and its new value. */
function titleOf({ contractId, settings, shown }: Wanted): string {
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
  return shared.title();
}

/**
 * Compares the current settings with the requested ones, to find out whether a change went through.
 */
export const futuresSettingsLookUp = defineLookUp('futuresSettings', {
  ...shared,
  title: titleOf,
  async find({ contractId, settings }: Wanted) {
    const contracts = [...(await loadSymbols('future')).values()];
    const contract = contracts.find(({ record }) => record.id === contractId);
    if (!contract) throw new Error('The contract is not in the list of symbols');
    const now = await fetchFuturesConfig(contract);
    return deepEquals({ ...now, ...settings }, now);
  },
});

interface WantedUnit {
  readonly unit: PositionUnit;
  /** Coin that the unit stands for, in the contract where the user chose it. */
  readonly shown?: string;
}

export const positionUnitLookUp = defineLookUp('positionUnit', {
  ...shared,
  title: ({ shown }: WantedUnit) => titleWith(l10nTranslate('trade_choosePositionUnit'), shown),
  find: async ({ unit }) => (await fetchPositionUnit()) === unit,
});

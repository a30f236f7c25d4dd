import { loadedSymbols } from '@/data/markets';
import { lookUp, titleWith } from '@/data/sending';
import { deepEquals } from '@/lib/deepEquals';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { symbolOf } from './FuturesPosition';
import type { FuturesUserConfig } from './FuturesUserConfig';
import { marginModeWord, positionModeWord } from './modeWords';
import { fetchFuturesConfig, fetchPositionUnit, type PositionUnit } from './settingsQueries';

const shared = {
  title: () => l10nTranslate('sending_futuresSettings'),
  openRecords: () => push('/futures/settings'),
  isSetting: true,
};

interface Wanted {
  /** One to ask by, for settings of all contracts too. */
  readonly contractId: number;
  readonly settings: Partial<FuturesUserConfig>;
  /** The symbol of the contract: after a restart the contracts aren't known yet. */
  readonly shown?: string;
}

/** What the page with the setting calls it, and what it shall be. */
function titleOf({ contractId, settings, shown }: Wanted): string {
  const { nowLevel, sellNowLevel, marginModel, positionModel, expireTime } = settings;
  const symbol = shown ?? symbolOf(contractId);
  if (nowLevel) {
    const levels = [...new Set([nowLevel, sellNowLevel])].map((level) => `${level}X`).join(' / ');
    return `${l10nTranslate('trade_leverage')} ${symbol} ${levels}`;
  }
  if (marginModel) {
    const mode = marginModeWord(marginModel, settings.mergeSplitFlag ?? null);
    return titleWith(`${l10nTranslate('trade_tradeMode')} ${symbol}`.trim(), l10nTranslate(mode));
  }
  if (positionModel) {
    const mode = l10nTranslate(positionModeWord(positionModel));
    return titleWith(l10nTranslate('trade_settingsMargin'), mode);
  }
  if (expireTime) {
    const days = l10nTranslate('trade_daysCount', { days: expireTime });
    return titleWith(l10nTranslate('trade_planTpSlExp'), days);
  }
  return shared.title();
}

/** The settings themselves tell whether a change holds. */
export const findSettings = lookUp('futuresSettings', {
  ...shared,
  title: titleOf,
  async find({ contractId, settings }: Wanted) {
    const contracts = [...(await loadedSymbols('future')).values()];
    const contract = contracts.find(({ record }) => record.id === contractId);
    if (!contract) throw new Error('contract unknown');
    const now = await fetchFuturesConfig(contract);
    return deepEquals({ ...now, ...settings }, now);
  },
});

interface WantedUnit {
  readonly unit: PositionUnit;
  /** The coin that it means for the contract at which it was chosen. */
  readonly shown?: string;
}

export const findPositionUnit = lookUp('positionUnit', {
  ...shared,
  title: ({ shown }: WantedUnit) => titleWith(l10nTranslate('trade_choosePositionUnit'), shown),
  find: async ({ unit }) => (await fetchPositionUnit()) === unit,
});

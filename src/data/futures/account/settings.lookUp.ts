import { loadedSymbols } from '@/data/markets';
import { lookUp, SHORT_PATIENCE_MS } from '@/data/sending';
import { deepEquals } from '@/lib/deepEquals';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { symbolOf } from './FuturesPosition';
import type { FuturesUserConfig } from './FuturesUserConfig';
import { fetchFuturesConfig, fetchPositionUnit, type PositionUnit } from './settingsQueries';

const shared = {
  title: () => l10nTranslate('sending_futuresSettings'),
  openRecords: () => push('/futures/settings'),
  patience: SHORT_PATIENCE_MS,
};

interface Wanted {
  /** One to ask by, for settings of all contracts too. */
  readonly contractId: number;
  readonly settings: Partial<FuturesUserConfig>;
}

const WORDS = {
  marginModel: 'trade_tradeMode',
  positionModel: 'trade_settingsMargin',
  expireTime: 'trade_planTpSlExp',
} as const;

/** What the page with the setting calls it. */
function titleOf({ contractId, settings }: Wanted): string {
  const { nowLevel, sellNowLevel } = settings;
  if (nowLevel) {
    const levels = [...new Set([nowLevel, sellNowLevel])].map((level) => `${level}X`).join(' / ');
    return `${l10nTranslate('trade_leverage')} ${symbolOf(contractId)} ${levels}`;
  }
  const word = Object.entries(WORDS).find(([name]) => name in settings)?.[1];
  return word ? l10nTranslate(word) : shared.title();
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

export const findPositionUnit = lookUp('positionUnit', {
  ...shared,
  find: async ({ unit }: { readonly unit: PositionUnit }) => (await fetchPositionUnit()) === unit,
});

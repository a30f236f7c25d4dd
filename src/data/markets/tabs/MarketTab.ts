import { integerOrNull, orElse, type Reader, record, wholeNumber } from '@/lib/read';
import { lenientListOrEmpty, plainText, upperCaseCode } from './readers';

const readBoardConfig = record({
  statusEnabled: wholeNumber,
  showBreadth: wholeNumber,
  showTurnover: wholeNumber,
  gainersEnabled: wholeNumber,
  /** "GAINERS", "LOSERS", "TURNOVER" or "VOLUME". */
  gainersRule: upperCaseCode,
  gainersCount: wholeNumber,
  /** "ALL", or the ID of the child tab whose symbols are ranked. */
  gainersSource: upperCaseCode,
  showSpark: wholeNumber,
  gainersTitle: plainText,
  preOpenTip: plainText,
});

/** Settings for the area above the list of a TradFi tab. Flags are 1 for yes. */
export type TradfiBoardConfig = ReturnType<typeof readBoardConfig>;

const readFields = record({
  id: wholeNumber,
  title: plainText,
  /** "WATCHLIST" for the user's favourites, "RULE" for all symbols, ranked by `ruleType`. */
  dataType: upperCaseCode,
  /** "TURNOVER", "GAINERS", "LOSERS" or "NEWEST". */
  ruleType: upperCaseCode,
  /** Market whose symbols the tab shows (see `marketsOf`). */
  scope: upperCaseCode,
  quoteCoin: upperCaseCode,
  /** 0 for all symbols, null for the number of the parent tab. */
  showCount: integerOrNull,
  sort: wholeNumber,
  /** 1 for the tab that is selected at first. */
  isDefault: wholeNumber,
  fixedType: upperCaseCode,
  tradfiCategory: upperCaseCode,
  loginTip: plainText,
  emptyTip: plainText,
  tradfiConfig: orElse(readBoardConfig, null),
});

/** Tab of the market page as the exchange has configured it, with its child tabs. */
export interface MarketTab extends ReturnType<typeof readFields> {
  readonly children: readonly MarketTab[];
}

const readTab: Reader<MarketTab> = (value) => {
  const fields = readFields(value);
  const isMisspelt = fields.fixedType === 'TRADFI' && fields.title.toLowerCase() === 'tradefi';
  return {
    ...fields,
    title: isMisspelt ? 'TradFi' : fields.title,
    children: readTabs((value as { children?: unknown }).children),
  };
};

/** Skips tabs whose ID is already taken, as the app can't distinguish them. */
export const readTabs: Reader<readonly MarketTab[]> = (value) => {
  const tabs = lenientListOrEmpty(readTab)(value);
  return tabs.filter(({ id }, index) => tabs.findIndex((tab) => tab.id === id) === index);
};

/** Returns the tab that the user has chosen, or else the default tab. */
export const findSelectedTab = (tabs: readonly MarketTab[], selectedId: number | undefined) =>
  tabs.find(({ id }) => id === selectedId) ??
  tabs.find(({ isDefault }) => isDefault === 1) ??
  tabs[0];

/** Returns the options for the tab components of the UI kit. */
export const toTabOptions = (tabs: readonly MarketTab[]) =>
  tabs.map(({ id, title }) => ({ value: String(id), label: title }));

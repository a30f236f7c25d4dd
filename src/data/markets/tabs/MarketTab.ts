import { integerOrNull, orElse, type Reader, record, wholeNumber } from '@/lib/read';
import { code, plainText, records } from './readers';

const readBoardConfig = record({
  statusEnabled: wholeNumber,
  showBreadth: wholeNumber,
  showTurnover: wholeNumber,
  gainersEnabled: wholeNumber,
  /** "GAINERS", "LOSERS", "TURNOVER" or "VOLUME" */
  gainersRule: code,
  gainersCount: wholeNumber,
  /** "ALL", or the id of the tab below whose symbols are ranked. */
  gainersSource: code,
  showSpark: wholeNumber,
  gainersTitle: plainText,
  preOpenTip: plainText,
});

/** What stands above the list of a TradFi tab; 1 stands for yes. */
export type TradfiBoardConfig = ReturnType<typeof readBoardConfig>;

const readFields = record({
  id: wholeNumber,
  title: plainText,
  dataType: code,
  ruleType: code,
  scope: code,
  quoteCoin: code,
  /** 0 for all, null for as many as on the tab above. */
  showCount: integerOrNull,
  sort: wholeNumber,
  /** 1 for the tab that is shown first. */
  isDefault: wholeNumber,
  fixedType: code,
  tradfiCategory: code,
  loginTip: plainText,
  emptyTip: plainText,
  tradfiConfig: orElse(readBoardConfig, null),
});

/** A tab of the market screen as the exchange has set it up, with the tabs below it. */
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

/** Tabs with one number between them would be one place: the first of them counts. */
export const readTabs: Reader<readonly MarketTab[]> = (value) => {
  const tabs = records(readTab)(value);
  return tabs.filter(({ id }, index) => tabs.findIndex((tab) => tab.id === id) === index);
};

/** The tab that the user has chosen; before that the one to begin with. */
export const tabShown = (tabs: readonly MarketTab[], chosen: number | undefined) =>
  tabs.find(({ id }) => id === chosen) ?? tabs.find(({ isDefault }) => isDefault === 1) ?? tabs[0];

/** For the kit's tabs. */
export const tabLabels = (tabs: readonly MarketTab[]) =>
  tabs.map(({ id, title }) => ({ value: String(id), label: title }));

import { integer, orElse, type Reader, record } from '@/lib/read';
import { code, plainText, records, wholeNumber } from './lenientReaders';

/** What stands above the list of a TradFi tab; 1 stands for yes. */
export interface TradfiBoardConfig {
  readonly statusEnabled: number;
  readonly showBreadth: number;
  readonly showTurnover: number;
  readonly gainersEnabled: number;
  /** "GAINERS", "LOSERS", "TURNOVER" or "VOLUME" */
  readonly gainersRule: string;
  readonly gainersCount: number;
  /** "ALL", or the id of the tab below whose symbols are ranked. */
  readonly gainersSource: string;
  readonly showSpark: number;
  readonly gainersTitle: string;
  readonly preOpenTip: string;
}

/** A tab of the market screen as the exchange has set it up, with the tabs below it. */
export interface MarketTab {
  readonly id: number;
  readonly title: string;
  readonly dataType: string;
  readonly ruleType: string;
  readonly scope: string;
  readonly quoteCoin: string;
  /** 0 for all, null for as many as on the tab above. */
  readonly showCount: number | null;
  readonly sort: number;
  /** 1 for the tab that is shown first. */
  readonly isDefault: number;
  readonly fixedType: string;
  readonly tradfiCategory: string;
  readonly loginTip: string;
  readonly emptyTip: string;
  readonly tradfiConfig: TradfiBoardConfig | null;
  readonly children: readonly MarketTab[];
}

const readBoardConfig = record<TradfiBoardConfig>({
  statusEnabled: wholeNumber,
  showBreadth: wholeNumber,
  showTurnover: wholeNumber,
  gainersEnabled: wholeNumber,
  gainersRule: code,
  gainersCount: wholeNumber,
  gainersSource: code,
  showSpark: wholeNumber,
  gainersTitle: plainText,
  preOpenTip: plainText,
});

const readFields = record<MarketTab>({
  id: wholeNumber,
  title: plainText,
  dataType: code,
  ruleType: code,
  scope: code,
  quoteCoin: code,
  showCount: orElse(integer, null),
  sort: wholeNumber,
  isDefault: wholeNumber,
  fixedType: code,
  tradfiCategory: code,
  loginTip: plainText,
  emptyTip: plainText,
  tradfiConfig: orElse(readBoardConfig, null),
  children: (value) => readTabs(value),
});

const readTab: Reader<MarketTab> = (value) => {
  const tab = readFields(value);
  const isMisspelt = tab.fixedType === 'TRADFI' && tab.title.toLowerCase() === 'tradefi';
  return isMisspelt ? { ...tab, title: 'TradFi' } : tab;
};

/** Tabs with one number between them would be one place: the first of them counts. */
export const readTabs: Reader<readonly MarketTab[]> = (value) => {
  const tabs = records(readTab)(value);
  return tabs.filter(({ id }, index) => tabs.findIndex((tab) => tab.id === id) === index);
};

import { text } from '@/lib/read';
import { storedSetting, useStoredSetting } from '@/platform/storage';
import { currentAppLocale, useAppLocale } from '@/texts';
import { buildKlineIntervalOptions, type TimeBar } from '@/ui-kit/chart';

const STORAGE_KEY = 'klineSymbolTimeKey';
const DEFAULT_KEY = '15m';

const selectedKey = storedSetting(STORAGE_KEY, text, DEFAULT_KEY, { of: 'user' });

/**
 * Cached for the current language, because a chart reloads its candles if it receives another
 * interval object.
 */
let cached: { readonly language: string; readonly intervals: readonly TimeBar[] } | null = null;

function intervalsIn(language: string): readonly TimeBar[] {
  if (cached?.language !== language) {
    cached = { language, intervals: buildKlineIntervalOptions() };
  }
  return cached.intervals;
}

export const useOfferedIntervals = () => intervalsIn(useAppLocale().toString());

/** Returns the interval that the user has chosen last. It applies to all symbols. */
export const useCandleInterval = (): TimeBar =>
  findInterval(useOfferedIntervals(), useStoredSetting(selectedKey));

export const getCandleInterval = (): TimeBar =>
  findInterval(intervalsIn(currentAppLocale().toString()), selectedKey.get());

function findInterval(intervals: readonly TimeBar[], selected: string): TimeBar {
  const find = (wantedKey: string) => intervals.find(({ key }) => key === wantedKey);
  return find(selected) ?? (find(DEFAULT_KEY) as TimeBar);
}

export const setCandleInterval = ({ key }: TimeBar) => selectedKey.set(key);

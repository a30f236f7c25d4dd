import type { AppChannels } from '@/chartPage/protocol';
import { flag } from '@/lib/read';
import { errorText, log } from '@/platform/log';
import { readStored, removeStored, storedChoice, writeStored } from '@/platform/storage';

/** What is kept of a chart: each half in an entry of its own. */
type SavedChart = Pick<AppChannels['onAutoSaveNeeded'], 'layout' | 'drawings'>;

interface StoredChart {
  readonly layout: unknown;
  readonly drawings: unknown;
}

export const savesCharts = storedChoice('tradingview_auto_save_enabled', flag, true, {
  of: 'phone',
});

/** Of a chart's entries; it begins with the account, and a guest's has none. */
export const chartName = (uid: string | null, symbol: string) =>
  `${uid ?? ''}_${symbol.replaceAll('/', '_').toUpperCase()}_1`;

const layoutKey = (name: string) => `tradingview_layout_${name}`;
const drawingsKey = (name: string) => `tradingview_drawings_${name}`;

const isKept = (name: string) => savesCharts.get() && !name.startsWith('_');

function readEntry(key: string): unknown {
  const text = readStored(key);
  try {
    return text && JSON.parse(text);
  } catch (error) {
    log.warning(`stored chart ignored: ${key} ${errorText(error)}`);
    return null;
  }
}

/** The charts of one page. What guests change, and all while nothing is saved, lasts as long as it. */
export class SavedCharts {
  private readonly passing = new Map<string, SavedChart>();

  read(name: string): StoredChart {
    const stored = () => ({
      layout: readEntry(layoutKey(name)),
      drawings: readEntry(drawingsKey(name)),
    });
    return (!isKept(name) && this.passing.get(name)) || stored();
  }

  /** False when the phone refuses to keep it. */
  save(name: string, chart: SavedChart): boolean {
    this.passing.set(name, chart);
    return !isKept(name) || this.write(name, chart);
  }

  /** What was drawn while nothing was saved is there already. */
  saveAll(): boolean {
    return [...this.passing].every(([name, chart]) => !isKept(name) || this.write(name, chart));
  }

  forget(name: string) {
    this.passing.delete(name);
    removeStored(layoutKey(name));
    removeStored(drawingsKey(name));
  }

  private write(name: string, { drawings, layout }: SavedChart): boolean {
    const isLayoutKept = writeStored(layoutKey(name), JSON.stringify(layout));
    return writeStored(drawingsKey(name), JSON.stringify(drawings)) && isLayoutKept;
  }
}

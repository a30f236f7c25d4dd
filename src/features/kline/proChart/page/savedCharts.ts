import type { AppChannels } from '@/chartPage/protocol';
import { flag } from '@/lib/read';
import { describeError, log } from '@/platform/log';
import { readStored, removeStored, storedSetting, writeStored } from '@/platform/storage';

/** Layout and drawings are stored as separate entries. */
type SavedChart = Pick<AppChannels['onAutoSaveNeeded'], 'layout' | 'drawings'>;

/** A chart as it is stored on the phone. The chart page checks the data. */
interface UnvalidatedChart {
  readonly layout: unknown;
  readonly drawings: unknown;
}

export const chartAutoSave = storedSetting('tradingview_auto_save_enabled', flag, true, {
  of: 'phone',
});

/**
 * Returns the part of the storage keys that identifies a chart. It starts with the user's ID, or
 * with nothing if they aren't signed in. The suffix `_1` is the same for all charts.
 */
export const chartStorageName = (uid: string | null, symbol: string) =>
  `${uid ?? ''}_${symbol.replaceAll('/', '_').toUpperCase()}_1`;

const layoutKey = (name: string) => `tradingview_layout_${name}`;
const drawingsKey = (name: string) => `tradingview_drawings_${name}`;

const isPersisted = (name: string) => chartAutoSave.get() && !name.startsWith('_');

function readEntry(key: string): unknown {
  const text = readStored(key);
  try {
    return text && JSON.parse(text);
  } catch (error) {
    log.warning(`Reading a stored chart failed: ${key} ${describeError(error)}`);
    return null;
  }
}

/**
 * Reads and writes saved charts. While the user isn't signed in or saving is turned off, changes
 * are only kept in memory, until the chart is closed: each chart has its own instance.
 */
export class SavedCharts {
  private readonly inMemory = new Map<string, SavedChart>();

  read(name: string): UnvalidatedChart {
    const stored = () => ({
      layout: readEntry(layoutKey(name)),
      drawings: readEntry(drawingsKey(name)),
    });
    return (!isPersisted(name) && this.inMemory.get(name)) || stored();
  }

  /** Returns false if the phone can't store the chart. */
  save(name: string, chart: SavedChart): boolean {
    this.inMemory.set(name, chart);
    return !isPersisted(name) || this.write(name, chart);
  }

  /**
   * Stores what the user has drawn while saving was turned off. Returns false if the phone can't
   * store it.
   */
  saveAll(): boolean {
    return [...this.inMemory].every(
      ([name, chart]) => !isPersisted(name) || this.write(name, chart),
    );
  }

  forget(name: string) {
    this.inMemory.delete(name);
    removeStored(layoutKey(name));
    removeStored(drawingsKey(name));
  }

  private write(name: string, { drawings, layout }: SavedChart): boolean {
    const isLayoutStored = writeStored(layoutKey(name), JSON.stringify(layout));
    return writeStored(drawingsKey(name), JSON.stringify(drawings)) && isLayoutStored;
  }
}

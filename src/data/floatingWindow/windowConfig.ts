import { flag, integerBetween, oneOf, orElse, ReadError, record } from '@/lib/read';
import { storedSetting } from '@/platform/storage';
import type { WindowMode, WindowShape } from '@/windowPage/protocol';

export interface WindowConfig extends WindowShape {
  /** Whether the user has turned the window on. It may be closed all the same. */
  readonly enabled: boolean;
  readonly currentPage: number;
}

/** Numbers of symbols per page that the user can choose from. */
export const PAGE_SIZES: readonly number[] = [3, 4, 5, 6];

const DEFAULT_CONFIG: WindowConfig = {
  enabled: false,
  opacity: 0.2,
  itemsPerPage: 3,
  mode: 'normal',
  currentPage: 0,
};

function fraction(value: unknown): number {
  if (typeof value === 'number' && value >= 0 && value <= 1) return value;
  throw new ReadError('a number from 0 to 1', value);
}

/** Uses the default for each setting that is invalid, and keeps the others. */
const readConfig = record<WindowConfig>({
  enabled: orElse(flag, DEFAULT_CONFIG.enabled),
  opacity: orElse(fraction, DEFAULT_CONFIG.opacity),
  itemsPerPage: orElse(integerBetween(3, 6), DEFAULT_CONFIG.itemsPerPage),
  mode: orElse<WindowMode>(oneOf('normal', 'mini', 'edge'), DEFAULT_CONFIG.mode),
  currentPage: orElse(integerBetween(0, Number.MAX_SAFE_INTEGER), DEFAULT_CONFIG.currentPage),
});

export const windowConfig = storedSetting('overlay_window_config', readConfig, DEFAULT_CONFIG, {
  of: 'phone',
});

export const changeConfig = (change: Partial<WindowConfig>) =>
  windowConfig.set({ ...windowConfig.get(), ...change });

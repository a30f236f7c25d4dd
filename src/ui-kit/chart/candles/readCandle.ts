import { toDecimalOrZero } from '@/lib/decimal';
import { decimalText, integer, type Reader } from '@/lib/read';
import { log } from '@/platform/log';
import type { CandleModel } from './CandleModel';

/**
 * Returns the first field that can be read. The exchange sends each value under a short or a long
 * name.
 */
function firstReadable<T>(candle: unknown, names: readonly string[], read: Reader<T>): T | null {
  for (const name of names) {
    const value = (candle as Record<string, unknown> | null)?.[name];
    if (value === undefined || value === null) continue;
    try {
      return read(value);
    } catch {
      // Try the next name.
    }
  }
  return null;
}

/**
 * Parses a candle from the exchange. Returns null if it is invalid. Volumes are returned in coins;
 * those of futures are sent in contracts, and are converted with `multiplier`.
 */
export function readCandle(record: unknown, multiplier: string): CandleModel | null {
  const number = (...names: string[]) => firstReadable(record, names, decimalText);
  const openSeconds = firstReadable(record, ['id'], integer);
  const open = number('o', 'open');
  const high = number('h', 'high');
  const low = number('l', 'low');
  const close = number('c', 'close');
  if (openSeconds === null || !open || !high || !low || !close) {
    log.debug(`K线数据格式无效: ${JSON.stringify(record)}`);
    return null;
  }
  const volume = number('v', 'volume', 'vol') ?? '0';
  return {
    time: openSeconds * 1000,
    open,
    high,
    low,
    close,
    volume: multiplier === '1' ? volume : toDecimalOrZero(volume).times(multiplier).toString(),
    turnover: number('amount', 'vc'),
  };
}

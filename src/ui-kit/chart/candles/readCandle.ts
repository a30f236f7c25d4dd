import { toDecimalOrZero } from '@/lib/decimal';
import { decimalText, integer, type Reader } from '@/lib/read';
import { log } from '@/platform/log';
import type { CandleModel } from './CandleModel';

/** Each field has a short and a long name; the first that can be read counts. */
function firstReadable<T>(candle: unknown, names: readonly string[], read: Reader<T>): T | null {
  for (const name of names) {
    const value = (candle as Record<string, unknown> | null)?.[name];
    if (value === undefined || value === null) continue;
    try {
      return read(value);
    } catch {
      // The other name may hold it.
    }
  }
  return null;
}

/** A candle as the exchange sends it; null for a record that is none. Volumes count coins, contracts before `multiplier`. */
export function readCandle(sent: unknown, multiplier: string): CandleModel | null {
  const number = (...names: string[]) => firstReadable(sent, names, decimalText);
  const seconds = firstReadable(sent, ['id'], integer);
  const open = number('o', 'open');
  const high = number('h', 'high');
  const low = number('l', 'low');
  const close = number('c', 'close');
  if (seconds === null || !open || !high || !low || !close) {
    log.debug(`K线数据格式无效: ${JSON.stringify(sent)}`);
    return null;
  }
  const volume = number('v', 'volume', 'vol') ?? '0';
  return {
    time: seconds * 1000,
    open,
    high,
    low,
    close,
    volume: multiplier === '1' ? volume : toDecimalOrZero(volume).times(multiplier).toString(),
    turnover: number('amount', 'vc'),
  };
}

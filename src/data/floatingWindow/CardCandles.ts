import { type CandleSource, fetchCandles, followCandles } from '@/data/markets';
import { errorText, log } from '@/platform/log';
import type { CandleModel } from '@/ui-kit/chart';
import type { SentCandle } from '@/windowPage/protocol';

/** As many as the card has room for. */
const SHOWN = 36;

const asSent = ({ open, high, low, close, time }: CandleModel): SentCandle => ({
  open: Number(open),
  high: Number(high),
  low: Number(low),
  close: Number(close),
  timestamp: time,
});

/** Of a chart's candles, the newest first. */
export const lastCandles = (candles: readonly CandleModel[]): readonly SentCandle[] =>
  candles.slice(0, SHOWN).map(asSent);

/** The last candles of a card, the newest first. They go on with the market. */
export class CardCandles {
  private candles: readonly SentCandle[];
  private readonly stop: () => void;

  constructor(
    private readonly source: CandleSource,
    first: readonly CandleModel[],
    private readonly onChange: () => void,
  ) {
    this.candles = lastCandles(first);
    this.stop = followCandles(source, (candle, isFirst) => {
      this.put(asSent(candle));
      // Some may have gone by while nobody listened.
      if (isFirst) void this.load();
    });
    if (this.candles.length < SHOWN) void this.load();
  }

  get shown(): readonly SentCandle[] {
    return this.candles;
  }

  close() {
    this.stop();
  }

  private put(...newer: readonly SentCandle[]) {
    const byTime = new Map([...this.candles, ...newer].map((candle) => [candle.timestamp, candle]));
    this.candles = [...byTime.values()]
      .sort((one, other) => other.timestamp - one.timestamp)
      .slice(0, SHOWN);
    this.onChange();
  }

  private async load() {
    try {
      const newest = this.candles[0]?.timestamp ?? 0;
      const loaded = (await fetchCandles(this.source, { limit: SHOWN })).map(asSent);
      // The stream knows more of the candle that is still open.
      this.put(...loaded.filter(({ timestamp }) => timestamp !== newest));
    } catch (error) {
      log.debug(`card candles: ${errorText(error)}`);
    }
  }
}

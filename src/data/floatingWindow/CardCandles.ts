import { type CandleSource, fetchCandles, followCandles } from '@/data/markets';
import { describeError, log } from '@/platform/log';
import type { CandleModel } from '@/ui-kit/chart';
import type { WindowCandle } from '@/windowPage/protocol';

/** Number of candles that fit into the card. */
const MAX_CANDLES = 36;

const toWindowCandle = ({ open, high, low, close, time }: CandleModel): WindowCandle => ({
  open: Number(open),
  high: Number(high),
  low: Number(low),
  close: Number(close),
  timestamp: time,
});

/** Converts the latest candles of a chart. Both lists start with the newest. */
export const toCardCandles = (candles: readonly CandleModel[]): readonly WindowCandle[] =>
  candles.slice(0, MAX_CANDLES).map(toWindowCandle);

/** Latest candles of a card, the newest first. Updated live. */
export class CardCandles {
  private candles: readonly WindowCandle[];
  private readonly stop: () => void;

  constructor(
    private readonly source: CandleSource,
    initialCandles: readonly CandleModel[],
    private readonly onChange: () => void,
  ) {
    this.candles = toCardCandles(initialCandles);
    this.stop = followCandles(source, (candle, isFirst) => {
      this.merge(toWindowCandle(candle));
      // `isFirst`: the stream has just connected, so earlier candles may be missing.
      if (isFirst) void this.load();
    });
    if (this.candles.length < MAX_CANDLES) void this.load();
  }

  get latest(): readonly WindowCandle[] {
    return this.candles;
  }

  close() {
    this.stop();
  }

  private merge(...newer: readonly WindowCandle[]) {
    const byTime = new Map([...this.candles, ...newer].map((candle) => [candle.timestamp, candle]));
    this.candles = [...byTime.values()]
      .sort((one, other) => other.timestamp - one.timestamp)
      .slice(0, MAX_CANDLES);
    this.onChange();
  }

  private async load() {
    try {
      const newest = this.candles[0]?.timestamp ?? 0;
      const loaded = (await fetchCandles(this.source, { limit: MAX_CANDLES })).map(toWindowCandle);
      // Keep the current candle: the stream has newer data for it.
      this.merge(...loaded.filter(({ timestamp }) => timestamp !== newest));
    } catch (error) {
      log.debug(`Loading the candles for the floating window failed: ${describeError(error)}`);
    }
  }
}

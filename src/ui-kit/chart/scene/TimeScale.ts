import type { SettingConfig } from '../config/chartConfig';
import { type CandleIndex, clamp, type Px } from '../units';

/** Settings that determine the width of candles. */
type Widths = Pick<
  SettingConfig,
  | 'candleWidth'
  | 'candleFixedSpacing'
  | 'candleSpacingParts'
  | 'pixel'
  | 'minPaintBlankRate'
  | 'alwaysCalculateScreenOfCandlesIfEnough'
>;

export function candleSpacing(widths: Widths): Px {
  const { candleFixedSpacing, candleSpacingParts, candleWidth, pixel } = widths;
  return Math.max(candleFixedSpacing ?? candleWidth / candleSpacingParts, pixel);
}

/**
 * Horizontal positions of the candles. Each candle has its own slot. At offset 0, the newest candle
 * ends at the right edge. A positive offset shows older candles, a negative one leaves a gap after
 * the newest.
 */
export class TimeScale {
  /** Width of a candle, including the space between candles. */
  readonly slot: Px;
  private readonly width: Px;
  /** Rounded to physical pixels, so that candles don't jitter while they move. */
  private readonly roundedOffset: Px;

  constructor(
    private readonly widths: Widths,
    /** Number of candles. */
    readonly count: number,
    readonly left: Px,
    readonly right: Px,
    readonly offset: Px = 0,
  ) {
    this.slot = widths.candleWidth + candleSpacing(widths);
    this.width = right - left;
    this.roundedOffset = Math.round(offset / widths.pixel) * widths.pixel;
  }

  /** Width of all candles minus that of the chart. Negative if they don't fill it. */
  private get overflow(): Px {
    return this.count * this.slot - this.width;
  }

  private get maxGap(): Px {
    return this.width * clamp(this.widths.minPaintBlankRate, 0, 0.9);
  }

  get minOffset(): Px {
    return Math.min(this.overflow, -this.maxGap);
  }

  get maxOffset(): Px {
    return this.overflow + this.maxGap;
  }

  /**
   * Width of the candles that are hidden beyond the left edge. Negative if there is a gap before
   * the oldest candle.
   */
  get hiddenOlder(): Px {
    return this.overflow - this.offset;
  }

  /**
   * Returns the initial offset. A few candles start at the left edge, many leave a gap on the
   * right.
   */
  initialOffset(gap: Px): Px {
    return this.clampOffset(Math.min(this.overflow, -gap));
  }

  clampOffset(offset: Px): Px {
    return clamp(offset, this.minOffset, this.maxOffset);
  }

  /** Candles that are at least partly visible, from `first` up to and excluding `end`. */
  get visible(): { first: CandleIndex; end: CandleIndex } {
    const gapOffset = this.widths.alwaysCalculateScreenOfCandlesIfEnough
      ? 0
      : Math.min(this.offset, 0);
    const hidden = Math.max(this.offset, 0);
    const end = clamp(this.count - Math.floor(hidden / this.slot), 0, this.count);
    const visibleWidth = this.width + gapOffset + (hidden % this.slot);
    return { first: clamp(end - Math.ceil(visibleWidth / this.slot), 0, end), end };
  }

  /** Returns the middle of a candle. */
  xOf(index: CandleIndex): Px {
    return this.right + this.roundedOffset - (this.count - index - 0.5) * this.slot;
  }

  /**
   * Returns the index of the candle at this position. Directly to the right of the newest candle,
   * it is still the newest. Further outside, no candle has the returned index.
   */
  indexAt(x: Px): CandleIndex {
    return this.count - 1 - Math.trunc((this.right + this.offset - x) / this.slot);
  }

  /** Returns the middle of the slot at this position. */
  snap(x: Px): Px {
    const fromNewest = Math.floor((this.right + this.offset - x) / this.slot);
    return this.xOf(this.count - 1 - fromNewest);
  }

  /** Right edge of the newest candle. */
  get newestEdge(): Px {
    return this.right + this.offset;
  }
}

import type { SettingConfig } from '../config/chartConfig';
import { type CandleIndex, clamp, type Px } from '../units';

/** The part of the configuration that says how wide candles are. */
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
 * Where candles stand from left to right. Each has a slot of its own; at offset 0 the newest one
 * ends at the right edge, a positive offset shows older ones, a negative one leaves a blank there.
 */
export class TimeScale {
  readonly slot: Px;
  private readonly width: Px;
  /** Whole pixels of the screen keep candles from trembling as they move. */
  private readonly shownOffset: Px;

  constructor(
    private readonly widths: Widths,
    /** How many candles there are. */
    readonly count: number,
    readonly left: Px,
    readonly right: Px,
    readonly offset: Px = 0,
  ) {
    this.slot = widths.candleWidth + candleSpacing(widths);
    this.width = right - left;
    this.shownOffset = Math.round(offset / widths.pixel) * widths.pixel;
  }

  private get beyondEdge(): Px {
    return this.count * this.slot - this.width;
  }

  private get largestBlank(): Px {
    return this.width * clamp(this.widths.minPaintBlankRate, 0, 0.9);
  }

  get minOffset(): Px {
    return Math.min(this.beyondEdge, -this.largestBlank);
  }

  get maxOffset(): Px {
    return this.beyondEdge + this.largestBlank;
  }

  /** How far the oldest candle stands beyond the left edge. */
  get hiddenOlder(): Px {
    return this.beyondEdge - this.offset;
  }

  /** Few candles start at the left edge; many leave a blank on the right. */
  firstOffset(blank: Px): Px {
    return this.clampOffset(Math.min(this.beyondEdge, -blank));
  }

  clampOffset(offset: Px): Px {
    return clamp(offset, this.minOffset, this.maxOffset);
  }

  /** The candles of which any part is in view, `end` excluded. */
  get visible(): { first: CandleIndex; end: CandleIndex } {
    const blank = this.widths.alwaysCalculateScreenOfCandlesIfEnough ? 0 : Math.min(this.offset, 0);
    const hidden = Math.max(this.offset, 0);
    const end = clamp(this.count - Math.floor(hidden / this.slot), 0, this.count);
    const room = this.width + blank + (hidden % this.slot);
    return { first: clamp(end - Math.ceil(room / this.slot), 0, end), end };
  }

  /** The middle of a candle. */
  xOf(index: CandleIndex): Px {
    return this.right + this.shownOffset - (this.count - index - 0.5) * this.slot;
  }

  /** Also the newest candle for a point just right of it; outside the candles a place of none. */
  indexAt(x: Px): CandleIndex {
    return this.count - 1 - Math.trunc((this.right + this.offset - x) / this.slot);
  }

  /** The middle of the slot around a point. */
  snap(x: Px): Px {
    const fromNewest = Math.floor((this.right + this.offset - x) / this.slot);
    return this.xOf(this.count - 1 - fromNewest);
  }

  /** The right edge of the newest candle. */
  get newestEdge(): Px {
    return this.right + this.offset;
  }
}

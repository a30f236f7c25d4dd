import { CandleSeries, type Column, withCapacity } from '../candles/CandleSeries';
import type { ChartTheme } from '../config/ChartTheme';
import type { IndicatorKey } from '../config/IndicatorKey';
import type { Insets } from '../config/shapes';
import type { TextStyle } from '../config/textStyle';
import type { Plot } from '../paint/Plot';
import { type WideningRange, widenByColumn, widenByValue } from '../scene/ValueScale';
import type { CandleIndex, Px, Value } from '../units';

/** What an indicator works on: the candles and its own rows of values, one value a candle. */
export interface Calculation {
  readonly candles: CandleSeries;
  readonly rows: readonly Column[];
}

/** A named value of the legend in the top left corner of a pane. */
export interface LegendPiece {
  readonly label: string;
  readonly value: string;
  readonly style: TextStyle;
}

export interface IndicatorConfig {
  /** Of its pane, when it has one to itself. */
  readonly height: Px;
  readonly padding: Insets;
  /** Around the legend. */
  readonly tipsPadding?: Insets;
}

/**
 * All that one indicator is. A folder for each; `indicators/registry.ts` lists them.
 *
 * Rows hold NaN where there is no value yet. A calculation goes from the older to the newer
 * candles and may read what it wrote for those before, so a new price costs one candle.
 */
export interface IndicatorSpec<Config extends IndicatorConfig = IndicatorConfig> {
  readonly key: IndicatorKey;
  /** Parameters, sizes and colours in the look in force. */
  defaults(theme: ChartTheme): Config;
  /** How many rows it writes; those that only remember something for the next candle count too. */
  rowCount(config: Config): number;
  /** Writes the values from candle `from` to the newest one. */
  calculate(of: Calculation, from: CandleIndex, config: Config): void;
  /** What has to fit into the pane. */
  ranged(of: Calculation, config: Config): readonly Column[];
  /** A value that is always in view: where bars begin. */
  readonly base?: Value;
  paint(plot: Plot, of: Calculation, config: Config): void;
  /** For one candle; empty where it has no values. */
  legend?(of: Calculation, at: CandleIndex, config: Config, precision: number): LegendPiece[];
  /** Numbers along the right edge of a pane below the candles. */
  axisText?(value: Value, precision: number): string;
}

const NO_CANDLES = new CandleSeries();
const EMPTY: Column = new Float64Array();

const roomFor = (row: Column = EMPTY, capacity: number) =>
  row.length >= capacity ? row : withCapacity(row, capacity);

/** An indicator on a chart, with its values for the candles shown. */
export class Indicator<Config extends IndicatorConfig = IndicatorConfig> {
  private rows: Column[] = [];
  private candles = NO_CANDLES;
  /** It is written in every frame and mostly stays the same. */
  private written: { at: CandleIndex; precision: number; pieces: LegendPiece[] } | null = null;

  constructor(
    readonly spec: IndicatorSpec<Config>,
    readonly config: Config,
  ) {}

  private get calculation(): Calculation {
    return { candles: this.candles, rows: this.rows };
  }

  /** Brings the values up to date after the candles from `from` on have changed. */
  update(candles: CandleSeries, from: CandleIndex) {
    this.candles = candles;
    this.written = null;
    this.rows = Array.from({ length: this.spec.rowCount(this.config) }, (_, at) =>
      roomFor(this.rows[at], candles.capacity),
    );
    this.spec.calculate(this.calculation, from, this.config);
  }

  widen(range: WideningRange, first: CandleIndex, end: CandleIndex) {
    if (this.spec.base !== undefined) widenByValue(range, this.spec.base);
    for (const column of this.spec.ranged(this.calculation, this.config))
      widenByColumn(range, column, first, end);
  }

  legend(at: CandleIndex, precision: number): LegendPiece[] {
    if (this.written?.at !== at || this.written.precision !== precision) {
      const pieces = this.spec.legend?.(this.calculation, at, this.config, precision) ?? [];
      this.written = { at, precision, pieces };
    }
    return this.written.pieces;
  }

  paint(plot: Plot) {
    this.spec.paint(plot, this.calculation, this.config);
  }
}

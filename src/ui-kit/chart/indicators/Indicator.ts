import { CandleSeries, type Column, withCapacity } from '../candles/CandleSeries';
import type { ChartTheme } from '../config/ChartTheme';
import type { IndicatorKey } from '../config/IndicatorKey';
import type { Insets } from '../config/shapeCodecs';
import type { TextStyle } from '../config/textStyleCodec';
import type { Plot } from '../paint/Plot';
import { type WideningRange, widenByColumn, widenByValue } from '../scene/ValueScale';
import type { CandleIndex, Px, Value } from '../units';

/** Data of an indicator: the candles, and its own columns with one value per candle. */
export interface IndicatorData {
  readonly candles: CandleSeries;
  readonly columns: readonly Column[];
}

/** Named value in the legend at the top left of a pane. */
export interface LegendPiece {
  readonly label: string;
  readonly value: string;
  readonly style: TextStyle;
}

export interface IndicatorConfig {
  /** Height of the indicator's pane, if it has its own. */
  readonly height: Px;
  readonly padding: Insets;
  /** Padding of the legend. */
  readonly tipsPadding?: Insets;
}

/**
 * Definition of an indicator. The indicators that a chart can show or hide are listed in
 * `indicators/registry.ts`.
 *
 * Columns contain NaN where there is no value yet. Values are calculated from the oldest to the
 * newest candle, and can be based on earlier ones. When the price changes, only the newest candle
 * is recalculated.
 */
export interface IndicatorSpec<Config extends IndicatorConfig = IndicatorConfig> {
  readonly key: IndicatorKey;
  /** Returns the default parameters, sizes and colours for a theme. */
  defaults(theme: ChartTheme): Config;
  /**
   * Returns the number of columns, including those that only store intermediate results for the
   * next candle.
   */
  columnCount(config: Config): number;
  /** Calculates the values from candle `from` to the newest one. */
  calculate(data: IndicatorData, from: CandleIndex, config: Config): void;
  /** Returns the columns that have to fit into the pane. */
  columnsToFit(data: IndicatorData, config: Config): readonly Column[];
  /** Value at which bars begin. The pane always includes it. */
  readonly base?: Value;
  paint(plot: Plot, data: IndicatorData, config: Config): void;
  /** Returns the legend for a candle. Empty if the indicator has no value there. */
  legend?(
    data: IndicatorData,
    index: CandleIndex,
    config: Config,
    precision: number,
  ): LegendPiece[];
  /** Formats the numbers along the right edge. Only for indicators with their own pane. */
  axisText?(value: Value, precision: number): string;
}

const NO_CANDLES = new CandleSeries();
const EMPTY: Column = new Float64Array();

const ensureCapacity = (column: Column = EMPTY, capacity: number) =>
  column.length >= capacity ? column : withCapacity(column, capacity);

/** An indicator on a chart, with its values for the displayed candles. */
export class Indicator<Config extends IndicatorConfig = IndicatorConfig> {
  private columns: Column[] = [];
  private candles = NO_CANDLES;
  /** Cached legend. It is needed in every frame, and rarely changes. */
  private cachedLegend: { index: CandleIndex; precision: number; pieces: LegendPiece[] } | null =
    null;

  constructor(
    readonly spec: IndicatorSpec<Config>,
    readonly config: Config,
  ) {}

  private get data(): IndicatorData {
    return { candles: this.candles, columns: this.columns };
  }

  /** Recalculates the values after the candles from `from` on have changed. */
  update(candles: CandleSeries, from: CandleIndex) {
    this.candles = candles;
    this.cachedLegend = null;
    this.columns = Array.from({ length: this.spec.columnCount(this.config) }, (_, index) =>
      ensureCapacity(this.columns[index], candles.capacity),
    );
    this.spec.calculate(this.data, from, this.config);
  }

  /** Widens the range to include the values from candle `first` up to and excluding `end`. */
  widen(range: WideningRange, first: CandleIndex, end: CandleIndex) {
    if (this.spec.base !== undefined) widenByValue(range, this.spec.base);
    for (const column of this.spec.columnsToFit(this.data, this.config))
      widenByColumn(range, column, first, end);
  }

  legend(index: CandleIndex, precision: number): LegendPiece[] {
    if (this.cachedLegend?.index !== index || this.cachedLegend.precision !== precision) {
      const pieces = this.spec.legend?.(this.data, index, this.config, precision) ?? [];
      this.cachedLegend = { index, precision, pieces };
    }
    return this.cachedLegend.pieces;
  }

  paint(plot: Plot) {
    this.spec.paint(plot, this.data, this.config);
  }
}

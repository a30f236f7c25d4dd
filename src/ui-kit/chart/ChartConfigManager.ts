import type { ChartStateStore, RedrawScope } from './ChartState';
import type { CandleSeries } from './candles/CandleSeries';
import type { ChartTheme } from './config/ChartTheme';
import type { ChartConfig, SettingConfig } from './config/chartConfig';
import { type IndicatorKey, isSameKey } from './config/IndicatorKey';
import {
  applyChartTheme,
  type ChartStorage,
  loadChartConfig,
  saveChartConfig,
} from './config/storedConfig';
import { candle } from './indicators/candle/candle';
import type { CandleIndicatorConfig } from './indicators/candle/candleConfig';
import type { IndicatorSpec } from './indicators/Indicator';
import type { IndicatorSettingsById } from './indicators/indicatorSettings';
import { type IndicatorPlace, offeredIndicators } from './indicators/registry';
import {
  buildShownIndicators,
  NO_INDICATORS,
  type ShownIndicators,
} from './indicators/shownIndicators';

interface ChartContext {
  readonly state: ChartStateStore;
  readonly storage: ChartStorage;
  readonly candles: () => CandleSeries;
  readonly redraw: (scope: RedrawScope) => void;
}

/** Applies and saves the user's chart settings, and builds the indicators that they select. */
export class ChartConfigManager {
  indicators: ShownIndicators;
  private isSaved = true;
  private candleSpec = candle;
  private indicatorSettings: IndicatorSettingsById = {};

  constructor(
    private readonly chart: ChartContext,
    private theme: ChartTheme,
  ) {
    this.indicators = this.buildIndicators(this.config, NO_INDICATORS);
  }

  get config(): ChartConfig {
    return this.chart.state.getState().config;
  }

  /** Applies settings immediately, but doesn't save them. Call `save()` to keep them. */
  apply(config: ChartConfig) {
    this.isSaved = false;
    this.chart.state.setState({ config });
    this.indicators = this.buildIndicators(config, this.indicators);
    this.chart.redraw('all');
  }

  private buildIndicators(config: ChartConfig, previous: ShownIndicators): ShownIndicators {
    const options = { candle: this.candleSpec, indicatorSettings: this.indicatorSettings };
    return buildShownIndicators(config, this.theme, this.chart.candles(), previous, options);
  }

  /**
   * Sets how the candles are painted, and recalculates all indicators. Called when the chart type
   * changes, which can also replace the candles.
   */
  setCandleSpec(spec: IndicatorSpec<CandleIndicatorConfig>) {
    this.candleSpec = spec;
    this.recalculate();
  }

  /** Applies the user's own periods and colours for indicators. */
  applyIndicatorSettings(indicatorSettings: IndicatorSettingsById) {
    this.indicatorSettings = indicatorSettings;
    this.recalculate();
  }

  private recalculate() {
    this.indicators = this.buildIndicators(this.config, NO_INDICATORS);
    this.chart.redraw('all');
  }

  save() {
    saveChartConfig(this.chart.storage, this.config);
    this.isSaved = true;
  }

  changeSetting(change: Partial<SettingConfig>) {
    this.change({ setting: { ...this.config.setting, ...change } });
  }

  /** Changes settings of the candle pane, such as price marks and the countdown, and saves them. */
  changeCandle(change: Partial<CandleIndicatorConfig>) {
    this.change({ candle: { ...this.config.candle, ...change } });
  }

  /** Adds an indicator. If there are too many, removes the indicator that was added first. */
  addIndicator(place: IndicatorPlace, key: IndicatorKey) {
    const isAmong = (keys: readonly IndicatorKey[]) => keys.some((other) => isSameKey(other, key));
    if (!isAmong(offeredIndicators(place)) || isAmong(this.config[place])) return;
    const { mainChartIndicatorMaxCount, subChartIndicatorMaxCount } = this.config.setting;
    const maxCounts = {
      main: mainChartIndicatorMaxCount,
      sub: subChartIndicatorMaxCount,
      trade: 1,
    };
    const selected = [...this.config[place], key];
    this.change({ [place]: selected.slice(Math.max(selected.length - maxCounts[place], 0)) });
  }

  removeIndicator(place: IndicatorPlace, key: IndicatorKey) {
    this.change({ [place]: this.config[place].filter((other) => !isSameKey(other, key)) });
  }

  /**
   * Changes settings during a gesture, without saving every step. They are saved with the next
   * other change, or when the chart closes or the app goes to the background.
   */
  changeWithoutSaving(change: Partial<SettingConfig>) {
    const { config } = this;
    const setting = { ...config.setting, ...change };
    this.isSaved = false;
    this.chart.state.setState({ config: { ...config, setting } });
    this.chart.redraw('panes');
  }

  /**
   * Applies a theme. The light and the dark theme have separate saved settings, but the selected
   * indicators, the candle width and the chart size are carried over.
   */
  applyTheme(theme: ChartTheme) {
    const { config } = this;
    const isSameScheme = theme.colourScheme === this.theme.colourScheme;
    if (!isSameScheme) this.save();
    this.theme = theme;
    this.indicators = NO_INDICATORS;
    this.apply(isSameScheme ? applyChartTheme(config, theme) : this.loadConfigOfTheme(config));
  }

  private loadConfigOfTheme({ main, setting, sub, trade }: ChartConfig): ChartConfig {
    const { candleWidth, mainRect } = setting;
    const loaded = loadChartConfig(this.chart.storage, this.theme);
    const sizedSetting = { ...loaded.setting, candleWidth, mainRect };
    return { ...loaded, main, sub, trade, setting: sizedSetting };
  }

  /**
   * Loads the saved settings, which another chart may have changed while this one was hidden. Does
   * nothing if this chart has unsaved changes.
   */
  reload() {
    if (!this.isSaved) return;
    this.apply(loadChartConfig(this.chart.storage, this.theme));
    this.isSaved = true;
  }

  private change(change: Partial<ChartConfig>) {
    this.apply({ ...this.config, ...change });
    this.save();
  }
}

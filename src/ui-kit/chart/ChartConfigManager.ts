import type { ChartStateStore, Redraw } from './ChartState';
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
import { type IndicatorPlace, offeredIndicators } from './indicators/registry';
import { NOTHING_SHOWN, type ShownIndicators, showIndicators } from './indicators/shownIndicators';
import type { Studies } from './indicators/studies';

interface Surroundings {
  readonly state: ChartStateStore;
  readonly storage: ChartStorage;
  readonly candles: () => CandleSeries;
  readonly redraw: (what: Redraw) => void;
}

/** What the user has chosen for the chart, kept for the next time. */
export class ChartConfigManager {
  indicators: ShownIndicators;
  private isSaved = true;
  private candleSpec = candle;
  private studies: Studies = {};

  constructor(
    private readonly chart: Surroundings,
    private theme: ChartTheme,
  ) {
    this.indicators = this.indicatorsFor(this.config, NOTHING_SHOWN);
  }

  get config(): ChartConfig {
    return this.chart.state.getState().config;
  }

  /** Holds at once; `save` makes it last. */
  apply(config: ChartConfig) {
    this.isSaved = false;
    this.chart.state.setState({ config });
    this.indicators = this.indicatorsFor(config, this.indicators);
    this.chart.redraw('all');
  }

  private indicatorsFor(config: ChartConfig, before: ShownIndicators): ShownIndicators {
    const choices = { candle: this.candleSpec, studies: this.studies };
    return showIndicators(config, this.theme, this.chart.candles(), before, choices);
  }

  /** Other candles are drawn, or drawn in another way. Indicators are worked out for these. */
  drawBy(spec: IndicatorSpec<CandleIndicatorConfig>) {
    this.candleSpec = spec;
    this.calculateAnew();
  }

  /** The user's own periods and colours. */
  applyStudies(studies: Studies) {
    this.studies = studies;
    this.calculateAnew();
  }

  private calculateAnew() {
    this.indicators = this.indicatorsFor(this.config, NOTHING_SHOWN);
    this.chart.redraw('all');
  }

  save() {
    saveChartConfig(this.chart.storage, this.config);
    this.isSaved = true;
  }

  changeSetting(change: Partial<SettingConfig>) {
    this.change({ setting: { ...this.config.setting, ...change } });
  }

  /** The price marks and the countdown: `changeCandle({ showCountDown: false })`. */
  changeCandle(change: Partial<CandleIndicatorConfig>) {
    this.change({ candle: { ...this.config.candle, ...change } });
  }

  /** Beyond the limit the indicator that was chosen first makes room. */
  addIndicator(place: IndicatorPlace, key: IndicatorKey) {
    const isAmong = (keys: readonly IndicatorKey[]) => keys.some((one) => isSameKey(one, key));
    if (!isAmong(offeredIndicators(place)) || isAmong(this.config[place])) return;
    const { mainChartIndicatorMaxCount, subChartIndicatorMaxCount } = this.config.setting;
    const most = { main: mainChartIndicatorMaxCount, sub: subChartIndicatorMaxCount, trade: 1 };
    const shown = [...this.config[place], key];
    this.change({ [place]: shown.slice(Math.max(shown.length - most[place], 0)) });
  }

  removeIndicator(place: IndicatorPlace, key: IndicatorKey) {
    this.change({ [place]: this.config[place].filter((shown) => !isSameKey(shown, key)) });
  }

  /** For what changes under the fingers: it is stored with the next choice, or at the end. */
  adjust(change: Partial<SettingConfig>) {
    const { config } = this;
    const setting = { ...config.setting, ...change };
    this.isSaved = false;
    this.chart.state.setState({ config: { ...config, setting } });
    this.chart.redraw('picture');
  }

  /** Each look has a configuration of its own; what is shown and how large goes along. */
  applyTheme(theme: ChartTheme) {
    const { config } = this;
    const isSameLook = theme.look === this.theme.look;
    if (!isSameLook) this.save();
    this.theme = theme;
    this.indicators = NOTHING_SHOWN;
    this.apply(isSameLook ? applyChartTheme(config, theme) : this.carriedOver(config));
  }

  private carriedOver({ main, setting, sub, trade }: ChartConfig): ChartConfig {
    const { candleWidth, mainRect } = setting;
    const loaded = loadChartConfig(this.chart.storage, this.theme);
    const sized = { ...loaded.setting, candleWidth, mainRect };
    return { ...loaded, main, sub, trade, setting: sized };
  }

  /** Another chart may have changed what is stored while this one was out of sight. */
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

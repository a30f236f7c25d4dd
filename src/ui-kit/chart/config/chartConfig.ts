/*
 * Turns the JSON of a stored chart configuration into typed objects and back. Record codecs for
 * the grid, the settings, the cross and the tooltip are joined with imported ones into one codec,
 * and a read or write passes down through them. The types are derived from the codecs, so a new
 * member changes the stored form and the type together. A missing value is covered where a member
 * has `orDefault` or `optional`; otherwise it reaches the member's own codec, and `number` throws
 * on it.
 */
import {
  type CandleIndicatorConfig,
  candleIndicatorCodec,
} from '../indicators/candle/candleConfig';
import type { ValueOf } from './codec';
import { type Codec, flag, integer, number, optional, orDefault, record, string } from './codec';
import { blackByDefault, type Colour, colour } from './colour';
import { drawConfigCodec } from './drawConfigCodec';
import { gestureConfigCodec } from './gestureConfigCodec';
import { indicatorKeysCodec } from './IndicatorKey';
import { corners, insets, NO_INSETS, numbers, rect, size } from './shapeCodecs';
import {
  lineConfigCodec,
  lineStyleCodec,
  pointConfigCodec,
  textAreaConfigCodec,
} from './styleCodecs';
import { textStyleCodec } from './textStyleCodec';

const gridAxisConfigCodec = record({
  show: orDefault(true, flag),
  count: orDefault(5, integer),
  width: orDefault(0.5, number),
  color: orDefault<Colour>('#e9edf0ff', colour),
  type: lineStyleCodec,
  dashes: orDefault([2, 2], numbers),
});

/**
 * The fallbacks come from reading an empty object once, while the module loads, so the axis codec
 * has to be declared first. Configurations without saved axes then share that one object, which
 * must not be changed in place.
 */
const gridConfigCodec = record({
  show: orDefault(true, flag),
  horizontal: orDefault(gridAxisConfigCodec.read({}), gridAxisConfigCodec),
  vertical: orDefault(gridAxisConfigCodec.read({}), gridAxisConfigCodec),
});

const loadingConfigCodec = record({
  size: orDefault(24, number),
  strokeWidth: orDefault(4, number),
  background: orDefault<Colour>('#ecececff', colour),
  valueColor: blackByDefault,
});

/**
 * `mainMinSize` is optional here because its fallback depends on `pixel`, which a fixed default
 * can't express.
 */
const settingMembers = record({
  /** Size of a physical pixel of the screen, in CSS pixels. */
  pixel: number,
  indraTodayAvgColor: colour,
  indraTodayCloseColor: colour,
  textColor: colour,
  longColor: colour,
  shortColor: colour,
  opacity: orDefault(0.5, number),
  loading: loadingConfigCodec,
  mainRect: orDefault(NO_INSETS, rect),
  mainMinSize: optional(size),
  mainPadding: insets,
  mainDrawBelowTipsArea: orDefault(true, flag),
  minPaintBlankRate: orDefault(0.5, number),
  alwaysCalculateScreenOfCandlesIfEnough: orDefault(false, flag),
  candleMaxWidth: number,
  candleWidth: number,
  candleFixedSpacing: optional(number),
  candleSpacingParts: orDefault(7, integer),
  candleLineWidth: number,
  firstCandleInitOffset: number,
  minCandleHeight: orDefault(1, number),
  showYAxisTick: orDefault(true, flag),
  ticksText: textAreaConfigCodec,
  mainChartIndicatorMaxCount: orDefault(3, integer),
  subChartIndicatorMaxCount: orDefault(3, integer),
});

type SettingMembers = ValueOf<typeof settingMembers>;
type MinSize = NonNullable<SettingMembers['mainMinSize']>;
export type SettingConfig = SettingMembers & { readonly mainMinSize: MinSize };

/**
 * Fills in `mainMinSize` after the other members are read. With a `pixel` of 0.5, a missing size
 * becomes 20 / 0.5 = 40 in both directions. Writing stores that result, so later loads no longer
 * derive it from `pixel`.
 */
const settingConfigCodec: Codec<SettingConfig> = {
  read(value) {
    const setting = settingMembers.read(value);
    const minLength = 20 / setting.pixel;
    return {
      ...setting,
      mainMinSize: setting.mainMinSize ?? { width: minLength, height: minLength },
    };
  },
  write: settingMembers.write,
};

const crossConfigCodec = record({
  enable: orDefault(true, flag),
  crosshair: lineConfigCodec,
  crosspoint: pointConfigCodec,
  ticksText: textAreaConfigCodec,
  spacing: number,
  showLatestTipsInBlank: orDefault(true, flag),
  moveByCandleInBlank: orDefault(false, flag),
});

const tooltipConfigCodec = record({
  show: orDefault(true, flag),
  background: colour,
  borderColor: colour,
  margin: insets,
  padding: insets,
  radius: corners,
  style: textStyleCodec,
});

/**
 * Appearance and behaviour of a chart, and the indicators that it shows. Some settings, such as
 * `indraTodayAvgColor`, have no effect: they are only loaded and saved again.
 */
export const chartConfigCodec = record({
  key: string,
  grid: gridConfigCodec,
  setting: settingConfigCodec,
  gesture: gestureConfigCodec,
  cross: crossConfigCodec,
  draw: drawConfigCodec,
  tooltip: tooltipConfigCodec,
  main: indicatorKeysCodec,
  sub: indicatorKeysCodec,
  trade: indicatorKeysCodec,
  candle: optional(candleIndicatorCodec),
});

export type StoredConfig = ValueOf<typeof chartConfigCodec>;
/**
 * A stored configuration may have null for `candle`, but a usable one may not. Code that loads a
 * `StoredConfig` has to supply the candle part before passing it on as a `ChartConfig`.
 */
export type ChartConfig = StoredConfig & { readonly candle: CandleIndicatorConfig };

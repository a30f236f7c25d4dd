/*
 * Builds the complete configuration that a chart starts from, using the colours, pixel size and
 * scale of a theme. `defaultChartConfig` gathers the parts from one helper per group and from the
 * candle and drawing modules. The theme also determines the storage key, so the configuration
 * carries the key it belongs to. These values are separate from the codecs' fallbacks, which fill
 * gaps in a saved configuration: the loading size is `24 * scale` here but 24 there.
 */
import { defaultCandleConfig } from '../indicators/candle/candleConfig';
import type { ChartTheme } from './ChartTheme';
import type { ChartConfig, SettingConfig } from './chartConfig';
import { defaultDrawConfig } from './drawConfigCodec';
import { type GestureConfig, gestureConfigCodec } from './gestureConfigCodec';
import { indicatorKeysCodec } from './IndicatorKey';
import { cornersOf, insetsOf } from './shapeCodecs';
import { dashedLine, ringedPoint, textAreaOf } from './styleCodecs';
import { textStyleOf } from './textStyleCodec';

/**
 * Not multiplied by the scale, unlike most lengths here.
 */
const FONT_SIZE = 10;
const SINGLE_LINE_STYLE = { fontSize: FONT_SIZE, height: 1 };

/**
 * Space above and below the chart but none at the sides: a scale of 2 gives 60 at the top and
 * bottom.
 */
const mainPadding = ({ scale }: ChartTheme) => insetsOf(0, 30 * scale);

function defaultGridConfig({ pixel, colours }: ChartTheme): ChartConfig['grid'] {
  // `as const` keeps `solid` as a literal, which the line type requires, rather than widening it
  // to a string.
  const lines = {
    show: true,
    count: 5,
    width: pixel,
    color: colours.gridLine,
    type: 'solid',
    dashes: [2, 2],
  } as const;
  // `count` has to follow the spread to replace the 5, giving six horizontal and five vertical
  // lines.
  return { show: true, horizontal: { ...lines, count: 6 }, vertical: lines };
}

/**
 * The explicit return type makes the compiler report a setting that was added to the codec but not
 * here. Candle sizes grow with the scale, so at 0.5 a candle is 6 wide and at most 20.
 */
function defaultSettingConfig(theme: ChartTheme): SettingConfig {
  const { colours, pixel, scale } = theme;
  return {
    pixel,
    indraTodayAvgColor: colours.todayAverage,
    indraTodayCloseColor: colours.todayClose,
    textColor: colours.text,
    longColor: colours.rise,
    shortColor: colours.fall,
    opacity: 0.5,
    loading: {
      size: 24 * scale,
      strokeWidth: 4 * scale,
      background: colours.tooltipBackground,
      valueColor: colours.text,
    },
    mainRect: insetsOf(0, 0),
    mainMinSize: { width: 10, height: 150 },
    mainPadding: mainPadding(theme),
    mainDrawBelowTipsArea: true,
    minPaintBlankRate: 0.5,
    alwaysCalculateScreenOfCandlesIfEnough: false,
    candleMaxWidth: 40 * scale,
    candleWidth: 12 * scale,
    candleFixedSpacing: scale,
    candleSpacingParts: 7,
    candleLineWidth: scale,
    firstCandleInitOffset: 180 * scale,
    minCandleHeight: scale,
    showYAxisTick: true,
    ticksText: textAreaOf({
      style: textStyleOf({ ...SINGLE_LINE_STYLE, color: colours.axisText }),
      textAlign: 'end',
      background: colours.axisBackground,
      padding: insetsOf(8, 0),
    }),
    mainChartIndicatorMaxCount: 3,
    subChartIndicatorMaxCount: 3,
  };
}

/**
 * Starts from the codec's fallbacks and replaces some of them, such as a scale speed of 10 by 8.
 * `tolerance` is replaced as a whole, so its three members must be given. The object is shared by
 * the configurations built here and must not be changed in place.
 */
const defaultGestures: GestureConfig = {
  ...gestureConfigCodec.read({}),
  tolerance: { maxDuration: 800, distanceFactor: 0.5, curvestr: 'decelerate' },
  loadMoreWhenNoEnoughDistance: 320,
  scaleSpeed: 8,
};

/**
 * The lines and the point follow the scale, while the label's size and padding and `spacing` are
 * fixed.
 */
function defaultCrossConfig(theme: ChartTheme): ChartConfig['cross'] {
  const { colours, scale } = theme;
  return {
    enable: true,
    crosshair: dashedLine(colours.crossLine, 0.5 * scale),
    crosspoint: ringedPoint(colours.crossLine, scale),
    ticksText: textAreaOf({
      style: textStyleOf({ ...SINGLE_LINE_STYLE, color: colours.crossText }),
      textAlign: 'center',
      minWidth: 54,
      background: colours.crossTextBackground,
      padding: insetsOf(4, 3),
      borderRadius: cornersOf(2),
    }),
    spacing: 5.5,
    showLatestTipsInBlank: true,
    moveByCandleInBlank: false,
  };
}

function defaultTooltipConfig({ colours, scale }: ChartTheme): ChartConfig['tooltip'] {
  return {
    show: true,
    background: colours.tooltipBackground,
    borderColor: colours.tooltipBorder,
    // The right margin keeps the numbers on the price axis visible.
    margin: { left: 30 * scale, top: 10 * scale, right: 72, bottom: 0 },
    padding: insetsOf(10 * scale, 10 * scale),
    radius: cornersOf(10 * scale),
    style: textStyleOf({ color: colours.text, fontSize: FONT_SIZE, height: 1.4 }),
  };
}

/** Returns the configuration for a chart when nothing valid is saved. */
export function defaultChartConfig(theme: ChartTheme): ChartConfig {
  // Indicators are given in their stored `id:label` form and parsed like saved ones. The key
  // function is a constant declared further down, so this can't be called before the module has
  // loaded.
  return {
    key: klineConfigStorageKey(theme),
    grid: defaultGridConfig(theme),
    setting: defaultSettingConfig(theme),
    gesture: defaultGestures,
    cross: defaultCrossConfig(theme),
    draw: defaultDrawConfig(theme),
    tooltip: defaultTooltipConfig(theme),
    main: indicatorKeysCodec.read(['ma:ma']),
    sub: indicatorKeysCodec.read(['volMa:volMa']),
    trade: indicatorKeysCodec.read(['trade_mark:trade_mark']),
    candle: defaultCandleConfig(theme),
  };
}

/**
 * Returns the key under which settings are stored. The light and the dark theme have separate
 * settings.
 */
export const klineConfigStorageKey = ({ colourScheme }: ChartTheme) =>
  `kline_config_key-1-${colourScheme}`;

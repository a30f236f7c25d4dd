import type { CandleSeries } from '../../candles/CandleSeries';
import { closeTimeOf } from '../../candles/TimeBar';
import type { Colour } from '../../config/colour';
import { indicatorKeyCodec } from '../../config/IndicatorKey';
import { type TextStyle, textStyleOf } from '../../config/textStyleCodec';
import type { Pen } from '../../paint/Pen';
import { lineHeight, measureLabelText, writeLine } from '../../paint/textLabel';
import type { CandleIndex, Millis, Point, Px, Value } from '../../units';
import type { IndicatorConfig, IndicatorSpec } from '../Indicator';
import { mainPaneConfig } from '../paneConfigs';

interface TradeMarkConfig extends IndicatorConfig {
  readonly buyBgColor: Colour;
  readonly sellBgColor: Colour;
  readonly width: Px;
  /** Includes the pointer towards the candle. */
  readonly height: Px;
  readonly textStyle: TextStyle;
}

const GAP = 6;

/**
 * "B" below the candles in which the user has bought, and "S" above those in which they have sold.
 */
export const tradeMark: IndicatorSpec<TradeMarkConfig> = {
  key: indicatorKeyCodec.read('trade_mark:trade_mark'),
  defaults: (theme) => ({
    ...mainPaneConfig(theme),
    buyBgColor: '#03a66dff',
    sellBgColor: '#f15057ff',
    width: 11,
    height: 14,
    textStyle: textStyleOf({ color: '#ffffffff', fontSize: 11, height: 1, fontWeight: 'w700' }),
  }),
  columnCount: () => 0,
  calculate() {},
  columnsToFit: () => [],
  paint({ pane, pen, scene }, { candles }, config) {
    const end = closeTimeOf(scene.market.newest?.time ?? 0, scene.request.timeBar);
    const lowest = pane.rect.bottom - config.height - GAP;
    for (const { side, time } of scene.tradeMarks) {
      const index = candleIndexAt(candles, time, end);
      if (index === null || index < scene.first || index >= scene.end) continue;
      const x = scene.time.xOf(index);
      const yOf = (value: Value | undefined) => pane.scale.clampedYOf(value ?? 0);
      if (side === 'sell') paintBubble(pen, { x, y: yOf(candles.high[index]) - GAP }, -1, config);
      else paintBubble(pen, { x, y: Math.min(yOf(candles.low[index]) + GAP, lowest) }, 1, config);
    }
  },
};

/** Returns the index of the candle at this time, or null if there is none. */
export function candleIndexAt(
  candles: CandleSeries,
  time: Millis,
  /** Close time of the newest candle. */
  end: Millis,
): CandleIndex | null {
  const index = candles.firstAtOrAfter(time + 1) - 1;
  return index < 0 || time >= end ? null : index;
}

/**
 * Paints a rounded square with a pointer. The square is below the tip if `direction` is 1, and
 * above it if -1.
 */
function paintBubble(pen: Pen, tip: Point, direction: 1 | -1, config: TradeMarkConfig) {
  const { buyBgColor, height, sellBgColor, textStyle, width } = config;
  const { ctx } = pen;
  const base = tip.y + direction * (height - width);
  const corner = width / 4;
  const halfBase = width / 2 - corner;
  ctx.fillStyle = direction > 0 ? buyBgColor : sellBgColor;
  ctx.beginPath();
  ctx.roundRect(tip.x - width / 2, direction > 0 ? base : base - width, width, width, corner);
  ctx.fill();
  ctx.beginPath();
  ctx.moveTo(tip.x, tip.y);
  ctx.lineTo(tip.x + halfBase, base);
  ctx.lineTo(tip.x - halfBase, base);
  ctx.fill();
  const letter = direction > 0 ? 'B' : 'S';
  const x = tip.x - measureLabelText(pen, letter, textStyle) / 2;
  const y = base + (direction * width) / 2 - lineHeight(textStyle) / 2;
  writeLine(pen, letter, { x, y }, textStyle);
}

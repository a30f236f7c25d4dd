/*
 * Draws the newest price of a live chart in one of two forms and reports where its label is.
 * `paintLatestPrice` passes the height of the price to `paintDistantPrice` if the newest candle is
 * out of view, otherwise to `paintNewestPrice`. Both paint the line before the label, and both
 * take the price from the market, not from the candle columns.
 */
import { closeTimeOf, formatBarCountdown } from '../../candles/TimeBar';
import type { TextAreaConfig } from '../../config/styleCodecs';
import type { Plot } from '../../paint/Plot';
import { priceText } from '../../paint/paintValueAxes';
import { chartLabelHeight, drawTextLabel, measureLabelText } from '../../paint/textLabel';
import type { Scene } from '../../scene/Scene';
import type { Px, Rect, Value } from '../../units';
import type { CandleIndicatorConfig } from './candleConfig';

/**
 * Measured instead of the actual countdown, so that the boxes don't change their width while the
 * digits change.
 */
const WIDEST_COUNTDOWN = '99:59:59';

export interface PriceLabel {
  readonly rect: Rect;
  /** Whether the newest candle is out of view, so that a tap on the label scrolls to it. */
  readonly scrollsToLatest: boolean;
}

/**
 * Paints a line from the newest candle to its price at the right edge, and below the price the time
 * until the candle closes. Returns the position of the label.
 */
export function paintLatestPrice(plot: Plot, config: CandleIndicatorConfig): PriceLabel | null {
  const { candles, end, first } = plot.scene;
  const newest = candles.length - 1;
  const y = plot.pane.scale.yOf(newestPriceOf(plot.scene));
  const { bottom, top } = plot.pane.rect;
  // The condition is negated as a whole so that a `y` of NaN also returns null.
  if (!(plot.scene.isLive && config.latest.show && y >= top && y <= bottom)) return null;
  // `end` is exclusive: with `first` 10 and `end` 50, candle 49 is in view and candle 50 isn't.
  const scrollsToLatest = newest < first || newest >= end;
  const paint = scrollsToLatest ? paintDistantPrice : paintNewestPrice;
  return { rect: paint(plot, y, config), scrollsToLatest };
}

function paintLine({ pane, pen, scene }: Plot, y: Px, line: CandleIndicatorConfig['last']['line']) {
  const { left, right } = pane.area;
  const from = scene.time.xOf(scene.candles.length - 1);
  const x = from >= left && from <= right ? from : left;
  pen.lines(
    [
      [
        { x, y },
        { x: right, y },
      ],
    ],
    line,
  );
}

function paintDistantPrice(plot: Plot, y: Px, { last }: CandleIndicatorConfig): Rect {
  const { pane, pen, scene } = plot;
  paintLine(plot, y, last.line);
  const text = `${priceText(newestPriceOf(scene), scene)} ›`;
  const anchor = { x: pane.area.right - last.spacing, y: y - chartLabelHeight(last.text) / 2 };
  return drawTextLabel(pen, text, last.text, { anchor, direction: 'rtl', bounds: pane.rect });
}

function paintNewestPrice(plot: Plot, y: Px, config: CandleIndicatorConfig): Rect {
  const { pane, pen, scene } = plot;
  const { countDown, latest } = config;
  const { longColor, shortColor } = scene.config.setting;
  // An unchanged price counts as rising.
  const rising = newestPriceOf(scene) >= Number(scene.market.newest?.open);
  const colour = rising ? longColor : shortColor;
  paintLine(plot, y, { ...latest.line, paint: { ...latest.line.paint, color: colour } });

  const price = priceText(newestPriceOf(scene), scene);
  const countdown = config.showCountDown ? countdownOf(plot) : null;
  // The widest entry wins: a price 70 wide gives 74, a price 40 wide still gives 62.
  const widths = [measureLabelText(pen, price, latest.text.style) + 4, latest.text.textWidth ?? 0];
  if (countdown) widths.push(measureLabelText(pen, WIDEST_COUNTDOWN, countDown.style));
  const textWidth = Math.max(...widths);
  const x = pane.area.right - latest.spacing;
  const write = (text: string, label: TextAreaConfig, top: Px) =>
    drawTextLabel(pen, text, { ...label, textWidth }, { anchor: { x, y: top }, direction: 'rtl' });
  const height = chartLabelHeight(latest.text);
  const background = config.useCandleColorAsLatestBg ? colour : latest.text.background;
  // With a countdown the two boxes meet at `y`. For a height of 20 and a `y` of 100, the price
  // covers 80 to 100; without a countdown it is centred, from 90 to 110.
  const box = write(price, { ...latest.text, background }, countdown ? y - height : y - height / 2);
  // The returned position spans both boxes, so the countdown belongs to the label.
  return countdown ? { ...box, bottom: write(countdown, countDown, y).bottom } : box;
}

/**
 * Gives NaN, not 0, while the market has no newest candle.
 */
const newestPriceOf = ({ market }: Scene): Value => Number(market.newest?.close);

function countdownOf({ scene }: Plot): string | null {
  const { market, now, request } = scene;
  return formatBarCountdown(closeTimeOf(market.newest?.time ?? 0, request.timeBar), now);
}

/*
 * Describes the settings of the price labels and the countdown as codecs, and derives the
 * TypeScript types from those codecs, so that the stored shape and the static type can't drift
 * apart. `defaultCandleConfig` builds a complete value of that shape from a chart theme, which
 * supplies the colours and the scale for most lengths.
 */
import type { ChartTheme } from '../../config/ChartTheme';
import { flag, integer, number, record, type ValueOf } from '../../config/codec';
import { type Colour, TRANSPARENT } from '../../config/colour';
import { cornersOf, insets, insetsOf } from '../../config/shapeCodecs';
import {
  dashedLine,
  lineConfigCodec,
  solidLine,
  textAreaConfigCodec,
  textAreaOf,
} from '../../config/styleCodecs';
import { textStyleOf } from '../../config/textStyleCodec';

/** Price label with a line that leads to it. */
const priceMarkCodec = record({
  show: flag,
  spacing: number,
  line: lineConfigCodec,
  text: textAreaConfigCodec,
});

export type PriceMarkConfig = ValueOf<typeof priceMarkCodec>;

/** `latest` marks the newest price while its candle is in view, `last` while it isn't. */
export const candleIndicatorCodec = record({
  height: number,
  padding: insets,
  zIndex: integer,
  high: priceMarkCodec,
  low: priceMarkCodec,
  last: priceMarkCodec,
  latest: priceMarkCodec,
  useCandleColorAsLatestBg: flag,
  showCountDown: flag,
  countDown: textAreaConfigCodec,
});

export type CandleIndicatorConfig = ValueOf<typeof candleIndicatorCodec>;

/**
 * Shared by the newest price and its countdown, so that the two stacked boxes look like one. 62 is
 * a minimum for the price box: `paintNewestPrice` replaces it with a larger common width if a text
 * needs more.
 */
const badge = (color: Colour, background: Colour | null) =>
  textAreaOf({
    style: textStyleOf({ color, fontSize: 12, height: 4 / 3, fontWeight: 'w700' }),
    textAlign: 'center',
    textWidth: 62,
    background,
    padding: insetsOf(0, 0.5),
    borderRadius: cornersOf(2),
  });

export function defaultCandleConfig({ colours, scale }: ChartTheme): CandleIndicatorConfig {
  // `high` and `low` refer to this same object, so changing one of them in place would change the
  // other too.
  const extreme: PriceMarkConfig = {
    show: true,
    spacing: 2 * scale,
    line: solidLine(colours.priceLine, 0.5 * scale, 20 * scale),
    text: textAreaOf({ style: textStyleOf({ color: colours.text, fontSize: 10, height: 1 }) }),
  };
  // The null background of `latest` has no effect by default, because `useCandleColorAsLatestBg`
  // replaces it with the colour of the candle.
  return {
    height: 300 * scale,
    padding: insetsOf(0, 30 * scale),
    zIndex: -1,
    high: extreme,
    low: extreme,
    last: {
      show: true,
      spacing: scale,
      line: dashedLine(colours.priceLine, 0.5 * scale),
      text: textAreaOf({
        style: textStyleOf({ color: colours.text, fontSize: 10, height: 1 }),
        background: colours.lastPriceBackground,
        padding: insetsOf(4 * scale, 2 * scale),
        border: { color: TRANSPARENT, width: 1, style: 'solid' },
        borderRadius: cornersOf(10 * scale),
      }),
    },
    latest: {
      show: true,
      spacing: 5.5,
      line: dashedLine(colours.priceLine, 0.5, [2, 2]),
      text: badge('#1a1a1aff', null),
    },
    useCandleColorAsLatestBg: true,
    showCountDown: true,
    countDown: badge(colours.text, colours.countDownBackground),
  };
}

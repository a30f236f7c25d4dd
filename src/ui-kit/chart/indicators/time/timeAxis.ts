import { candleTimeText } from '../../candles/TimeBar';
import { insetsOf, NO_INSETS } from '../../config/shapeCodecs';
import { type TextAreaConfig, textAreaOf } from '../../config/styleCodecs';
import { textStyleOf } from '../../config/textStyleCodec';
import type { Plot } from '../../paint/Plot';
import { chartLabelHeight, drawTextLabel, measureLabelText } from '../../paint/textLabel';
import type { Px } from '../../units';
import type { IndicatorConfig, IndicatorSpec } from '../Indicator';

interface TimeAxisConfig extends IndicatorConfig {
  readonly timeTick: TextAreaConfig;
}

/** Width of a date with a time, and some space. */
const MIN_DISTANCE: Px = 72;

/** Times of the candles, directly below them. */
export const timeAxis: IndicatorSpec<TimeAxisConfig> = {
  key: { id: 'time', label: 'Time' },
  defaults: ({ colours, scale }) => ({
    height: 24,
    padding: NO_INSETS,
    timeTick: textAreaOf({
      style: textStyleOf({
        color: colours.axisText,
        fontSize: 10,
        fontWeight: 'w500',
        height: 1.4,
      }),
      textAlign: 'center',
      textWidth: 140 * scale,
      padding: insetsOf(0, 5),
    }),
  }),
  columnCount: () => 0,
  calculate() {},
  columnsToFit: () => [],
  paint: (plot, _, { timeTick }) => paintTimes(plot, timeTick),
};

/**
 * Paints a time below every n-th candle. They are counted from the newest one, so that the texts
 * move along with their candles.
 */
function paintTimes({ pane, pen, scene }: Plot, label: TextAreaConfig) {
  const { candles, end, first, request, time } = scene;
  const step = Math.ceil(Math.max(label.textWidth ?? 0, MIN_DISTANCE) / time.slot);
  const y = (pane.rect.top + pane.rect.bottom - chartLabelHeight(label)) / 2;
  // Number of candles to skip beyond the right edge, as a multiple of `step`.
  const hidden = Math.ceil((candles.length - end) / step) * step;
  for (let index = candles.length - 1 - hidden; index >= first; index -= step) {
    const text = candleTimeText(candles.time[index] ?? 0, request.timeBar);
    const x = time.xOf(index);
    // Skip a time that is cut off at the edge, because "12/30" would be read as "2/30".
    const isCut = x - measureLabelText(pen, text, label.style) / 2 < pane.rect.left;
    if (!isCut) drawTextLabel(pen, text, label, { anchor: { x, y }, direction: 'center' });
  }
}

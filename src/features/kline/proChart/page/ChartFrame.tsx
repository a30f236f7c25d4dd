/*
 * Renders the iframe of the pro chart and keeps the chart in step with the app. The controller
 * connects to the iframe first. Once the page has loaded and the multiplier is known, `show` sends
 * the symbol together with the initial settings. After the page reports a created chart, separate
 * effects send later changes of theme, texts, labels and trades, each with its own command.
 */
import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import type { ChartColours } from '@/chartPage/protocol';
import { type SymbolRef, useMultiplier } from '@/data/markets';
import { noteActivity } from '@/data/security/lock';
import { numberSymbols } from '@/lib/numbers';
import { serverNowMs } from '@/net/http';
import { CHART_PAGE } from '@/platform/webPage';
import { useSession } from '@/session';
import { useText, useTextTable } from '@/texts';
import { themeColour, useTheme } from '@/ui-kit/theme';
import { latestPriceDecimals, useCandleChoice } from '../../chart/useCandleChoice';
import { useTradeMarks } from '../../chart/useTradeMarks';
import { chartLabels } from './chartLabels';
import type { ChartSettings, ProChartController } from './ProChartController';
import { toChartTexts } from './toChartTexts';

interface ChartFrameProps extends SymbolRef {
  readonly controller: ProChartController;
}

/**
 * Reads the colours at the moment of the call, so it must run again after a theme change; an
 * earlier result doesn't update itself.
 */
const readThemeColours = (): ChartColours => ({
  upColor: themeColour('--color-rise'),
  downColor: themeColour('--color-fall'),
  backgroundColor: themeColour('--background-color-page'),
});

/**
 * Reports touches inside the iframe as user activity. Otherwise the app wouldn't notice them, and
 * would lock itself while the user draws.
 */
function reportTouches(frame: HTMLIFrameElement) {
  // Capturing on the document notices a touch before the chart's own elements can stop the event.
  // Passive listeners can't cancel it, so scrolling and drawing needn't wait for them.
  const options = { capture: true, passive: true };
  // Null if the browser shows its own error page.
  frame.contentDocument?.addEventListener('pointerdown', noteActivity, options);
  // One long stroke has a single `pointerdown`, so the moves must count as activity too.
  frame.contentDocument?.addEventListener('pointermove', noteActivity, options);
}

/** Iframe with the pro chart. Sends the symbol and all settings of the app to the chart. */
export function ChartFrame({ controller, market, symbol }: ChartFrameProps) {
  const t = useText();
  const frame = useRef<HTMLIFrameElement>(null);
  const [isLoaded, setLoaded] = useState(false);
  const isVisible = useStore(controller.state, ({ status }) => status === 'shown');
  // Selects a boolean, not the chart itself, so that the frequent state reports of the page don't
  // render this component again.
  const isChartCreated = useStore(controller.state, ({ chart }) => chart !== null);

  const { interval, listedPrecision, price } = useCandleChoice({ market, symbol });
  const { bar, key } = interval;
  const multiplier = useMultiplier({ market, symbol });
  const uid = useSession((session) => session.uid);
  const { colourScheme, priceStyle, style } = useTheme();
  const table = useTextTable();
  const { showsCountdown, showsHighLow } = useStore(chartLabels);
  const trades = useTradeMarks({ market, symbol });

  // An effect event sees the latest values without being a dependency. Otherwise a change of theme
  // or language would run `show` again, which would send the symbol anew.
  const readSettings = useEffectEvent((): ChartSettings => {
    const { decimalSeparator, groupingSeparator } = numberSymbols();
    return {
      ...readThemeColours(),
      ...toChartTexts(table),
      theme: colourScheme,
      highLowPriceLabelsVisible: showsHighLow,
      showCountdown: showsCountdown,
      decimalSign: decimalSeparator,
      groupingSeparator,
      clockAhead: serverNowMs() - Date.now(),
      screen: { width: innerWidth, height: innerHeight },
    };
  });

  // A layout effect runs before the effects below, so the bridge exists by the time they call the
  // controller. The function returned by `open` serves as the cleanup.
  useLayoutEffect(() => (frame.current ? controller.open(frame.current) : undefined), [controller]);
  useEffect(() => {
    if (!isLoaded || !multiplier) return;
    // `??` keeps a listed precision of 0; only a missing one falls back to the decimals of the
    // latest price.
    const precision = listedPrecision ?? latestPriceDecimals({ market, symbol });
    const source = { market, symbol, price, interval: bar };
    // `show` calls `readSettings` only for the first parameters sent to an iframe. Later, a change
    // of interval alone sends `setResolution`, and other changes send `updateSymbol`.
    controller.show({ source, intervalKey: key, multiplier, precision, uid }, readSettings);
  }, [controller, isLoaded, market, symbol, price, bar, key, multiplier, listedPrecision, uid]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: `readThemeColours` reads the colours from the page, and they depend on `priceStyle` and `style`
  useEffect(() => {
    // Waits for the chart, as do the effects below. Each also runs when `isChartCreated` turns
    // true, so a change made while the chart was being created isn't lost.
    if (isChartCreated) controller.call('switchTheme', colourScheme, readThemeColours());
  }, [controller, isChartCreated, colourScheme, priceStyle, style]);
  useEffect(() => {
    if (isChartCreated) controller.call('setTexts', toChartTexts(table));
  }, [controller, isChartCreated, table]);
  useEffect(() => {
    if (isChartCreated) controller.call('setShowCountdown', showsCountdown);
  }, [controller, isChartCreated, showsCountdown]);
  useEffect(() => {
    if (isChartCreated) controller.call('toggleHighLowPriceLabels', showsHighLow);
  }, [controller, isChartCreated, showsHighLow]);
  useEffect(() => {
    // Sends the whole list each time, with `time` under the name `mtime` that the page's protocol
    // uses.
    const orders = trades.map(({ id, side, time }) => ({ id, side, mtime: time }));
    if (isChartCreated) controller.call('addHistoryOrders', orders);
  }, [controller, isChartCreated, trades]);

  return (
    <iframe
      ref={frame}
      src={CHART_PAGE}
      title={t('kline_chart')}
      onLoad={({ currentTarget }) => {
        // Each load brings a new document without listeners, so they are added here and not once
        // on mount.
        reportTouches(currentTarget);
        setLoaded(true);
      }}
      className={`relative size-full border-0 transition-opacity ${isVisible ? '' : 'opacity-0'}`}
    />
  );
}

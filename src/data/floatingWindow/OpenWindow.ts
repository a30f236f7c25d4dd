/*
 * Drives the floating window in its two forms: the list of the user's pairs, and a card with one
 * pair and its candles. For each form, one function builds the data that the window starts with,
 * and another subscribes to the sources, sends later changes through `callWindow` and returns an
 * `OpenWindow`. The window's own events come in through that object. Its `close` must be called at
 * the end, as it alone stops the subscriptions.
 */
import type { CandleSource } from '@/data/markets';
import type { CandleModel } from '@/ui-kit/chart';
import type { WindowMode, WindowShape, WindowStart, WindowSymbol } from '@/windowPage/protocol';
import { CardCandles, lastCandles } from './CardCandles';
import { callWindow } from './callWindow';
import { itemsToFollow, lastingPage } from './pages';
import { TickerFeed } from './TickerFeed';
import { changeConfig, windowConfig } from './windowConfig';
import { watchLook, windowLook } from './windowLook';
import { watchWindowSymbols, windowSymbols } from './windowSymbols';

/** A window that is there, with all that keeps it in step. */
export interface OpenWindow {
  readonly isCard: boolean;
  onMode(mode: WindowMode): void;
  onPage(page: number): void;
  /** Called all the time, also when the app's own timers sleep. */
  beat(): void;
  close(): void;
}

const shapeOf = ({ opacity, itemsPerPage, mode }: WindowShape) => ({ opacity, itemsPerPage, mode });

export const listStart = (): WindowStart => ({
  ...shapeOf(windowConfig.get()),
  symbols: windowSymbols(),
  ...windowLook(),
});

/** Shows the user's pairs, as the settings say at each moment. */
export function followList(): OpenWindow {
  const feed = new TickerFeed((data) => void callWindow('batchUpdateTickers', { data }));
  // What the window was last given. `onConfig` and `onList` compare against these two, so that
  // only real changes are sent.
  let sentShape = shapeOf(windowConfig.get());
  let sentList = JSON.stringify(windowSymbols());

  const follow = () => feed.follow(itemsToFollow(windowConfig.get(), windowSymbols()));
  const onConfig = () => {
    const shape = shapeOf(windowConfig.get());
    const isNew =
      shape.opacity !== sentShape.opacity || shape.itemsPerPage !== sentShape.itemsPerPage;
    sentShape = shape;
    // A turn of the page, or another mode, came from the window itself.
    if (isNew) void callWindow('updateConfig', shape);
    // Needed even if nothing was sent: mode and page decide which pairs need prices. The feed adds
    // and drops only the difference, so repeated calls cost little.
    follow();
  };
  const onList = () => {
    const symbols = windowSymbols();
    const list = JSON.stringify(symbols);
    // The order counts too: the same pairs in another order give another text and are sent again.
    if (list === sentList) return;
    sentList = list;
    const currentPage = lastingPage(windowConfig.get(), symbols.length);
    void callWindow('updateSymbolList', { symbols, currentPage, affectedPages: [] });
    // The page is corrected before `follow` below, which reads it from the config to choose the
    // pairs.
    if (currentPage !== windowConfig.get().currentPage) changeConfig({ currentPage });
    follow();
  };

  follow();
  const stops = [
    windowConfig.subscribe(onConfig),
    watchWindowSymbols(onList),
    keepLook(feed),
    () => feed.close(),
  ];
  return {
    isCard: false,
    // Mode and page are written to the config, whose subscription then runs `onConfig`. A card
    // instead hands its mode straight to `follow` and leaves the user's config alone.
    onMode: (mode) => changeConfig({ mode }),
    onPage: (currentPage) => changeConfig({ currentPage }),
    // Sends waiting changes once the oldest has waited 100 ms. If the feed's timer sleeps, a beat
    // after 150 ms sends them, while one after 50 ms does nothing.
    beat: () => feed.flushIfDue(),
    close: () => endAll(stops),
  };
}

/** One pair with its last candles, as its chart shows them. */
export interface MarketCard {
  readonly item: WindowSymbol;
  readonly source: CandleSource;
  readonly timeLabel: string;
  /** Of the chart, the newest first. */
  readonly candles: readonly CandleModel[];
}

const CARD_OPACITY = 0.08;

export const cardStart = ({ item, timeLabel, candles }: MarketCard): WindowStart => ({
  opacity: CARD_OPACITY,
  itemsPerPage: 1,
  mode: 'mini',
  marketCard: true,
  timeLabel,
  candles: lastCandles(candles),
  symbols: [item],
  ...windowLook(),
});

export function followCard({ item, source, candles }: MarketCard): OpenWindow {
  // The feed and the candles refer to each other. `shown` may be named before it is assigned,
  // because the feed calls this function only when it sends data for a followed pair, and the
  // first pair is followed further down.
  const feed: TickerFeed = new TickerFeed(
    (data) => void callWindow('batchUpdateTickers', { data }),
    () => ({ candles: shown.shown }),
  );
  const shown = new CardCandles(source, candles, () => feed.note());
  const follow = (mode: WindowMode) =>
    feed.follow(itemsToFollow({ mode, currentPage: 0, itemsPerPage: 1 }, [item]));
  follow('mini');
  // The candles stop before the feed does, so no new candle reaches a feed that is already closed.
  const stops = [keepLook(feed), () => shown.close(), () => feed.close()];
  return {
    isCard: true,
    onMode: follow,
    // A card has a single pair and so a single page.
    onPage() {},
    beat: () => feed.flushIfDue(),
    close: () => endAll(stops),
  };
}

function keepLook(feed: TickerFeed): () => void {
  // `cardStart` and `listStart` already contain the look, so only a look that differs from this
  // one is sent as config.
  let sent = JSON.stringify(windowLook());
  return watchLook(() => {
    const look = windowLook();
    const text = JSON.stringify(look);
    if (text !== sent) void callWindow('updateConfig', look);
    sent = text;
    feed.redraw();
  });
}

function endAll(stops: readonly (() => void)[]) {
  for (const stop of stops) stop();
}

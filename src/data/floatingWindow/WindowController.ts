import type { CandleSource } from '@/data/markets';
import type { CandleModel } from '@/ui-kit/chart';
import type { WindowMode, WindowShape, WindowStart, WindowSymbol } from '@/windowPage/protocol';
import { CardCandles, toCardCandles } from './CardCandles';
import { callWindow } from './callWindow';
import { clampPage, itemsToFollow } from './pages';
import { TickerFeed } from './TickerFeed';
import { watchAppearance, windowAppearance } from './windowAppearance';
import { changeConfig, windowConfig } from './windowConfig';
import { watchWindowSymbols, windowSymbols } from './windowSymbols';

/** Open window, with the functions that handle its events. */
export interface WindowController {
  readonly isCard: boolean;
  onMode(mode: WindowMode): void;
  onPage(page: number): void;
  /**
   * Called whenever the window checks the connection, even while the app's own timers are
   * suspended.
   */
  onConnectionCheck(): void;
  close(): void;
}

const shapeOf = ({ opacity, itemsPerPage, mode }: WindowShape) => ({ opacity, itemsPerPage, mode });

export const listStartArgs = (): WindowStart => ({
  ...shapeOf(windowConfig.get()),
  symbols: windowSymbols(),
  ...windowAppearance(),
});

/**
 * Keeps the open window up to date with the user's symbols, their prices and the settings, until
 * `close` is called.
 */
export function runListWindow(): WindowController {
  const feed = new TickerFeed((data) => void callWindow('batchUpdateTickers', { data }));
  let sentShape = shapeOf(windowConfig.get());
  let sentList = JSON.stringify(windowSymbols());

  const follow = () => feed.follow(itemsToFollow(windowConfig.get(), windowSymbols()));
  const onConfig = () => {
    const shape = shapeOf(windowConfig.get());
    const hasChanged =
      shape.opacity !== sentShape.opacity || shape.itemsPerPage !== sentShape.itemsPerPage;
    sentShape = shape;
    // Changes of page and mode come from the window itself, so they aren't sent back.
    if (hasChanged) void callWindow('updateConfig', shape);
    follow();
  };
  const onList = () => {
    const symbols = windowSymbols();
    const list = JSON.stringify(symbols);
    if (list === sentList) return;
    sentList = list;
    const currentPage = clampPage(windowConfig.get(), symbols.length);
    void callWindow('updateSymbolList', { symbols, currentPage, affectedPages: [] });
    if (currentPage !== windowConfig.get().currentPage) changeConfig({ currentPage });
    follow();
  };

  follow();
  const stops = [
    windowConfig.subscribe(onConfig),
    watchWindowSymbols(onList),
    syncAppearance(feed),
    () => feed.close(),
  ];
  return {
    isCard: false,
    onMode: (mode) => changeConfig({ mode }),
    onPage: (currentPage) => changeConfig({ currentPage }),
    onConnectionCheck: () => feed.flushIfDue(),
    close: () => endAll(stops),
  };
}

/** Window with a single symbol and the latest candles of its chart. */
export interface MarketCard {
  readonly item: WindowSymbol;
  readonly source: CandleSource;
  readonly timeLabel: string;
  /** Candles of the chart, the newest first. */
  readonly candles: readonly CandleModel[];
}

const CARD_OPACITY = 0.08;

export const cardStartArgs = ({ item, timeLabel, candles }: MarketCard): WindowStart => ({
  opacity: CARD_OPACITY,
  itemsPerPage: 1,
  mode: 'mini',
  marketCard: true,
  timeLabel,
  candles: toCardCandles(candles),
  symbols: [item],
  ...windowAppearance(),
});

/** Keeps the open window up to date with the prices and candles of a card. */
export function runCardWindow({ item, source, candles }: MarketCard): WindowController {
  const feed: TickerFeed = new TickerFeed(
    (data) => void callWindow('batchUpdateTickers', { data }),
    () => ({ candles: cardCandles.latest }),
  );
  const cardCandles = new CardCandles(source, candles, () => feed.updateExtras());
  const follow = (mode: WindowMode) =>
    feed.follow(itemsToFollow({ mode, currentPage: 0, itemsPerPage: 1 }, [item]));
  follow('mini');
  const stops = [syncAppearance(feed), () => cardCandles.close(), () => feed.close()];
  return {
    isCard: true,
    onMode: follow,
    onPage() {},
    onConnectionCheck: () => feed.flushIfDue(),
    close: () => endAll(stops),
  };
}

function syncAppearance(feed: TickerFeed): () => void {
  let sentAppearance = JSON.stringify(windowAppearance());
  return watchAppearance(() => {
    const appearance = windowAppearance();
    const text = JSON.stringify(appearance);
    if (text !== sentAppearance) void callWindow('updateConfig', appearance);
    sentAppearance = text;
    feed.resendAll();
  });
}

function endAll(stops: readonly (() => void)[]) {
  for (const stop of stops) stop();
}

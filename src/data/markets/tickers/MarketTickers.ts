import { LiveStore } from '@/data/live';
import type { StreamFrame } from '@/net/streams';
import type { MarketType } from '../MarketType';
import { followMarket, followWithStaleness, parseExchangeSymbol } from '../marketSources';
import { type FullTicker, isSameTicker, readShortTicker, readTicker, type Ticker } from './Ticker';

/** Above this number of symbols, a common channel is cheaper than a channel for each. */
const MAX_OWN_CHANNELS = 30;

/** Quote coins whose symbols have a common channel. */
const QUOTES = ['USDT', 'USDC'];

/**
 * Live prices of one market. Components only report which symbols they show, and this class chooses
 * the stream channels.
 */
class MarketTickers {
  /** All figures of a symbol, for pages about one symbol. */
  readonly full: LiveStore<FullTicker>;
  /**
   * Figures for lists. An empty symbol follows nothing, for components that need a price only at
   * times.
   */
  readonly short = new LiveStore<Ticker>((symbol) => this.follow(symbol ? [symbol] : []));
  /** Number of components that show each symbol. */
  private readonly viewCounts = new Map<string, number>();
  private readonly ownChannels = new Map<string, () => void>();
  private commonChannel: { readonly name: string; readonly close: () => void } | null = null;
  private isUpdatePlanned = false;

  constructor(private readonly market: MarketType) {
    this.full = new LiveStore((symbol, publish) => {
      // A page that is opened from a list starts with the price that was displayed there.
      this.startWithShortTicker(symbol);
      return followWithStaleness({ market, symbol }, '', {
        onFrame: ({ tick, data }) => {
          const ticker = readTicker(tick ?? data);
          publish(ticker);
          this.publishShort(symbol, ticker);
        },
        markStale: () => {
          const last = this.full.get(symbol);
          if (last) publish({ ...last, isLive: false });
        },
      });
    });
  }

  private startWithShortTicker(symbol: string) {
    const shortTicker = this.short.get(symbol);
    const last = this.full.get(symbol);
    if (shortTicker && !last?.isLive) {
      this.full.set(symbol, {
        ...readTicker({}),
        receivedAt: 0,
        ...last,
        ...shortTicker,
        isLive: false,
      });
    }
  }

  /**
   * Restores a cached price if there is none yet, also on a page about the symbol that is already
   * open.
   */
  restore(symbol: string, ticker: Ticker) {
    if (this.short.get(symbol)) return;
    this.short.set(symbol, ticker);
    this.startWithShortTicker(symbol);
  }

  /** Keeps the prices of these symbols live until the returned function is called. */
  follow(symbols: readonly string[]): () => void {
    this.changeViewCounts(symbols, 1);
    let ended = false;
    return () => {
      if (!ended) this.changeViewCounts(symbols, -1);
      ended = true;
    };
  }

  private changeViewCounts(symbols: readonly string[], change: 1 | -1) {
    for (const symbol of symbols) {
      const views = (this.viewCounts.get(symbol) ?? 0) + change;
      if (views > 0) this.viewCounts.set(symbol, views);
      else this.viewCounts.delete(symbol);
      // Only the first and the last component that shows a symbol can change the channels.
      if (views === 0 || (views === 1 && change === 1)) this.planChannels();
    }
  }

  /**
   * A list and its rows subscribe and unsubscribe together, so wait for the result before changing
   * the channels.
   */
  private planChannels() {
    if (this.isUpdatePlanned) return;
    this.isUpdatePlanned = true;
    queueMicrotask(() => {
      this.isUpdatePlanned = false;
      this.openChannels();
    });
  }

  private openChannels() {
    const symbols = [...this.viewCounts.keys()];
    const isLong = symbols.length > MAX_OWN_CHANNELS;
    this.openCommonChannel(isLong ? commonChannelOf(symbols) : null);
    const own = new Set(isLong ? [] : symbols);
    for (const symbol of own) {
      if (!this.ownChannels.has(symbol)) {
        this.ownChannels.set(
          symbol,
          this.full.subscribe(symbol, () => {}),
        );
      }
    }
    for (const [symbol, close] of this.ownChannels) {
      if (own.has(symbol)) continue;
      this.ownChannels.delete(symbol);
      close();
    }
  }

  private openCommonChannel(name: string | null) {
    if (name === (this.commonChannel?.name ?? null)) return;
    this.commonChannel?.close();
    const close = name && followMarket(this.market, name, (frame) => this.receiveAll(frame));
    this.commonChannel = name && close ? { name, close } : null;
  }

  private receiveAll({ tick }: StreamFrame) {
    for (const [name, entry] of Object.entries(tick as object)) {
      const ticker = readShortTicker(entry);
      if (ticker) this.publishShort(parseExchangeSymbol(name), ticker);
    }
  }

  private publishShort(symbol: string, ticker: Ticker) {
    if (!isSameTicker(this.short.get(symbol), ticker)) this.short.set(symbol, ticker);
  }
}

function commonChannelOf(symbols: readonly string[]): string {
  const quote = QUOTES.find((coin) => symbols.every((symbol) => symbol.endsWith(coin))) ?? 'all';
  return `market_${quote.toLowerCase()}_roses`;
}

export const tickers = { spot: new MarketTickers('spot'), future: new MarketTickers('future') };

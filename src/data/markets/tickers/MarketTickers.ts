import { LiveStore } from '@/data/live';
import type { StreamFrame } from '@/net/streams';
import type { MarketType } from '../MarketType';
import { followMarket, followPresent, symbolOfSentName } from '../marketSources';
import { type FullTicker, isSameTicker, readShortTicker, readTicker, type Ticker } from './Ticker';

/** Beyond this many symbols one channel for all of them is cheaper than one for each. */
const MOST_OWN_CHANNELS = 30;

/** Symbols quoted in these coins have a common channel. */
const QUOTES = ['USDT', 'USDC'];

/**
 * The live prices of one market. Views say which symbols they show; the channels follow from that,
 * so no screen chooses one.
 */
class MarketTickers {
  readonly full: LiveStore<FullTicker>;
  /** No symbol, no price: for views that need one only at times. */
  readonly short = new LiveStore<Ticker>((symbol) => this.follow(symbol ? [symbol] : []));
  /** How many views show each symbol. */
  private readonly views = new Map<string, number>();
  private readonly ownChannels = new Map<string, () => void>();
  private commonChannel: { readonly name: string; readonly close: () => void } | null = null;
  private isPlanned = false;

  constructor(private readonly market: MarketType) {
    this.full = new LiveStore((symbol, publish) => {
      // A page that is opened from a list begins with the price that stood there.
      this.beginWithKnown(symbol);
      return followPresent({ market, symbol }, '', {
        onFrame: ({ tick, data }) => {
          const ticker = readTicker(tick ?? data);
          publish(ticker);
          this.publishShort(symbol, ticker);
        },
        markOld: () => {
          const last = this.full.get(symbol);
          if (last) publish({ ...last, isLive: false });
        },
      });
    });
  }

  private beginWithKnown(symbol: string) {
    const known = this.short.get(symbol);
    const last = this.full.get(symbol);
    if (known && !last?.isLive) {
      this.full.set(symbol, { ...readTicker({}), heardAt: 0, ...last, ...known, isLive: false });
    }
  }

  /** Brings back an old price where there is none, also to a page about its symbol that is open already. */
  restore(symbol: string, ticker: Ticker) {
    if (this.short.get(symbol)) return;
    this.short.set(symbol, ticker);
    this.beginWithKnown(symbol);
  }

  /** Keeps the prices of these symbols live until the answer is called. */
  follow(symbols: readonly string[]): () => void {
    this.count(symbols, 1);
    let ended = false;
    return () => {
      if (!ended) this.count(symbols, -1);
      ended = true;
    };
  }

  private count(symbols: readonly string[], change: 1 | -1) {
    for (const symbol of symbols) {
      const views = (this.views.get(symbol) ?? 0) + change;
      if (views > 0) this.views.set(symbol, views);
      else this.views.delete(symbol);
      // A row of a list that is followed as a whole changes nothing.
      if (views === 0 || (views === 1 && change === 1)) this.planChannels();
    }
  }

  /** A list and its rows come and go in one moment: only what remains of that counts. */
  private planChannels() {
    if (this.isPlanned) return;
    this.isPlanned = true;
    queueMicrotask(() => {
      this.isPlanned = false;
      this.openChannels();
    });
  }

  private openChannels() {
    const symbols = [...this.views.keys()];
    const isLong = symbols.length > MOST_OWN_CHANNELS;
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
      if (ticker) this.publishShort(symbolOfSentName(name), ticker);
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

import type { MarketType } from '@/data/markets';
import { applyChange, type Change, type Favourite } from './changes';

/** How the exchange keeps the favourites of one market. */
export interface FavouriteServer {
  /** Null when they can't be had. */
  load(): Promise<readonly Favourite[] | null>;
  /** True when a change is sent as the whole list: then it must be made to the newest one. */
  sendsWholeList(change: Change): boolean;
  /** Answers whether the exchange has taken the change, which makes the list to `next`. */
  save(change: Change, next: readonly Favourite[]): Promise<boolean>;
}

export interface ListState {
  /** What was known at the last start counts as ready. */
  readonly status: 'loading' | 'ready' | 'failed';
  readonly favourites: readonly Favourite[];
}

interface Options {
  readonly market: MarketType;
  readonly server: FavouriteServer;
  /** As they were at the last start: shown until the exchange has answered. */
  readonly remembered: readonly Favourite[];
  readonly show: (state: ListState) => void;
}

/**
 * One account's favourites on one market. A change shows at once; the exchange hears of the changes
 * one after the other, and one that it refuses disappears again without touching the others.
 */
export class FavouriteList {
  private saved: readonly Favourite[];
  private status: ListState['status'];
  /** False until the exchange has told its list, and after a request that may have reached it. */
  private isCertain = false;
  private waiting: readonly Change[] = [];
  private lastTurn: Promise<unknown> = Promise.resolve();

  constructor(private readonly options: Options) {
    this.saved = options.remembered;
    this.status = this.saved.length > 0 ? 'ready' : 'loading';
    this.show();
  }

  /** Answers whether the list has come. */
  reload(): Promise<boolean> {
    return this.inTurn(() => this.load());
  }

  /** Answers whether the exchange has taken the change. */
  change(change: Change): Promise<boolean> {
    this.waiting = [...this.waiting, change];
    this.show();
    return this.inTurn(async () => {
      const isSaved = await this.save(change);
      this.waiting = this.waiting.filter((other) => other !== change);
      this.show();
      if (!isSaved) void this.reload();
      return isSaved;
    });
  }

  private async save(change: Change): Promise<boolean> {
    const { market, server } = this.options;
    const needsNewest = !this.isCertain || server.sendsWholeList(change);
    if (needsNewest && !(await this.load())) return false;
    const next = applyChange(market, this.saved, change);
    this.isCertain = await server.save(change, next);
    if (this.isCertain) this.saved = next;
    return this.isCertain;
  }

  private async load(): Promise<boolean> {
    const list = await this.options.server.load();
    this.isCertain = list !== null;
    if (list) this.saved = list;
    if (list) this.status = 'ready';
    else if (this.status === 'loading') this.status = 'failed';
    this.show();
    return this.isCertain;
  }

  private show() {
    const { market, show } = this.options;
    const favourites = this.waiting.reduce(
      (list, change) => applyChange(market, list, change),
      this.saved,
    );
    show({ status: this.status, favourites });
  }

  /** Loads and changes never overlap, so no answer can be older than what is shown. */
  private inTurn<T>(action: () => Promise<T>): Promise<T> {
    const turn = this.lastTurn.then(action, action);
    this.lastTurn = turn;
    return turn;
  }
}

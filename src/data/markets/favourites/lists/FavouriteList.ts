import type { MarketType } from '@/data/markets';
import { applyChange, type Favourite, type FavouriteChange } from './favouriteChange';

/** Requests that load and save the favourites of one market. */
export interface FavouritesApi {
  /** Returns null if the list couldn't be loaded. */
  load(): Promise<readonly Favourite[] | null>;
  /**
   * Returns whether this change is sent as the whole list. The list must then be reloaded first,
   * otherwise changes from other devices are overwritten.
   */
  sendsWholeList(change: FavouriteChange): boolean;
  /**
   * Sends the change, which turns the list into `next`. Returns whether the exchange accepted it.
   */
  save(change: FavouriteChange, next: readonly Favourite[]): Promise<boolean>;
}

export interface FavouriteListState {
  /** A list that is cached from the last start counts as `ready`. */
  readonly status: 'loading' | 'ready' | 'failed';
  readonly favourites: readonly Favourite[];
}

interface Options {
  readonly market: MarketType;
  readonly api: FavouritesApi;
  /** Cached list from the last start, displayed until the exchange responds. */
  readonly cached: readonly Favourite[];
  readonly show: (state: FavouriteListState) => void;
}

/**
 * Favourites of one account on one market. Changes are displayed immediately, and sent to the
 * exchange one after the other. A refused change disappears again without affecting the others.
 */
export class FavouriteList {
  private saved: readonly Favourite[];
  private status: FavouriteListState['status'];
  /**
   * Whether `saved` matches the exchange's list. False until the list is loaded, and after a failed
   * change, which may have been saved nevertheless.
   */
  private isSynced = false;
  private pendingChanges: readonly FavouriteChange[] = [];
  private lastTask: Promise<unknown> = Promise.resolve();

  constructor(private readonly options: Options) {
    this.saved = options.cached;
    this.status = this.saved.length > 0 ? 'ready' : 'loading';
    this.show();
  }

  /** Returns whether the list was loaded. */
  reload(): Promise<boolean> {
    return this.enqueue(() => this.load());
  }

  /** Returns whether the exchange accepted the change. */
  change(change: FavouriteChange): Promise<boolean> {
    this.pendingChanges = [...this.pendingChanges, change];
    this.show();
    return this.enqueue(async () => {
      const isSaved = await this.save(change);
      this.pendingChanges = this.pendingChanges.filter((other) => other !== change);
      this.show();
      if (!isSaved) void this.reload();
      return isSaved;
    });
  }

  private async save(change: FavouriteChange): Promise<boolean> {
    const { market, api } = this.options;
    const mustReload = !this.isSynced || api.sendsWholeList(change);
    if (mustReload && !(await this.load())) return false;
    const next = applyChange(market, this.saved, change);
    this.isSynced = await api.save(change, next);
    if (this.isSynced) this.saved = next;
    return this.isSynced;
  }

  private async load(): Promise<boolean> {
    const list = await this.options.api.load();
    this.isSynced = list !== null;
    if (list) this.saved = list;
    if (list) this.status = 'ready';
    else if (this.status === 'loading') this.status = 'failed';
    this.show();
    return this.isSynced;
  }

  private show() {
    const { market, show } = this.options;
    const favourites = this.pendingChanges.reduce(
      (list, change) => applyChange(market, list, change),
      this.saved,
    );
    show({ status: this.status, favourites });
  }

  /**
   * Runs loads and changes one after the other, so that no response is older than the displayed
   * list.
   */
  private enqueue<T>(task: () => Promise<T>): Promise<T> {
    const result = this.lastTask.then(task, task);
    this.lastTask = result;
    return result;
  }
}

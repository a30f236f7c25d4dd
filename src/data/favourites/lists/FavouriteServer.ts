import type { Change } from './changes';
import type { Favourite } from './Favourite';

/** How the exchange keeps the favourites of one market. */
export interface FavouriteServer {
  /** Null when they can't be had. */
  load(): Promise<readonly Favourite[] | null>;
  /** True when a change is sent as the whole list: then it must be made to the newest one. */
  sendsWholeList(change: Change): boolean;
  /** Answers whether the exchange has taken the change, which makes the list to `next`. */
  save(change: Change, next: readonly Favourite[]): Promise<boolean>;
}

import { list, record, text } from '@/lib/read';
import { describeError, log } from '@/platform/log';
import { isBackIntercepted, pressBack, SECOND_PRESS_MS } from '../pressBack';
import { createPage, type Page, restorePage } from './Page';
import { changePages, pageStack, stackedPages } from './pageStack';
import { type Place, pageUrlOf, parsePageUrl } from './pageUrl';

/**
 * Page in the browser's history. The browser stores only its URL, so other arguments are lost in a
 * reload.
 */
interface Visit {
  readonly visit: string;
  readonly place: Place;
}

/** Reads `history.state`, which an earlier version of the app may have written before a reload. */
const readState = record({
  pages: list(record({ visit: text, address: text })),
  entries: list(text),
});

interface Entry {
  readonly visits: readonly Visit[];
  /** Keys that the browser has given to the entries below this one. */
  readonly keysBelow: readonly string[];
}

function readEntry(state: unknown): Entry | null {
  try {
    const { pages, entries } = readState(state);
    return {
      visits: pages.map(({ visit, address }) => ({ visit, place: parsePageUrl(address) })),
      keysBelow: entries,
    };
  } catch {
    return null;
  }
}

/**
 * For the sign-in page, stores the page that follows it, so that the user still gets there after a
 * reload.
 */
const visitOf = (page: Page): Visit => ({
  visit: page.visit,
  place: page.continueTo?.place ?? page,
});

const isSameUrl = (place: Place, other: Place | undefined) =>
  place === other || (other !== undefined && pageUrlOf(place) === pageUrlOf(other));

/**
 * Maximum time that the browser needs to go to another entry. With a shorter time, a late arrival
 * on a busy phone would be taken for a back press, and would close a page.
 */
const TRAVERSAL_TIMEOUT_MS = 5_000;

/**
 * The Navigation API lists the app's own entries. Browsers without it drop the entries of other
 * sites first, so counting steps is safe there.
 */
const ownEntries: Navigation | undefined = globalThis.navigation;

/**
 * Synchronises the browser's history with the pages, so that the back and forward buttons, the
 * phone's back gesture and a reload work as on any web site. The history has one entry for each
 * page, which lists all pages up to that one. An additional entry below the first page makes it
 * possible to detect a back press there.
 */
export class BrowserHistory {
  /** Pages of all known entries, including those after the current one. */
  private knownVisits: readonly Visit[] = [];
  /** Number of pages that the current entry lists. */
  private position = 0;
  /**
   * Keys that the browser has given to the entries. The first one is the entry below the first
   * page, so the entry that lists two pages has index 2.
   */
  private entryKeys: readonly string[] = [];
  /** Set while the browser is going to another entry, which happens asynchronously. */
  private traversalTimer: ReturnType<typeof setTimeout> | undefined;
  /**
   * Timer that runs while a second back press on the first page would leave the app. Unlike
   * `traversalTimer`, it isn't reset to undefined when it ends.
   */
  private exitTimer: ReturnType<typeof setTimeout> | undefined;

  /**
   * Returns the function that stops the synchronisation. `pagesForUrl` returns the pages for a URL
   * that the user has typed or followed.
   */
  start(pagesForUrl: (url: string) => readonly Page[]): () => void {
    const entry = readEntry(history.state);
    history.scrollRestoration = 'manual';
    if (entry?.visits.length) {
      this.setCurrentEntry(entry);
      this.restorePages(false);
      // If the user has signed in meanwhile, another page is open than before the reload, so update
      // the entry.
      if (stackedPages().length === this.position) this.write('replaceState');
    } else {
      const url = location.pathname + location.search;
      this.write('replaceState');
      changePages(pagesForUrl(url), { animated: false });
    }
    this.updateHistory();
    const unsubscribe = pageStack.subscribe(this.updateHistory);
    addEventListener('popstate', this.onPopState);
    return () => {
      unsubscribe();
      removeEventListener('popstate', this.onPopState);
      clearTimeout(this.traversalTimer);
      clearTimeout(this.exitTimer);
    };
  }

  /**
   * Updates the history to the open pages: goes back to the last entry that still fits, then adds
   * entries for the pages after it.
   */
  private readonly updateHistory = (): void => {
    if (this.traversalTimer !== undefined) return;
    const pages = stackedPages();
    const firstDifference = pages.findIndex(
      (page, index) => page.visit !== this.knownVisits[index]?.visit,
    );
    const sharedCount = firstDifference === -1 ? pages.length : firstDifference;
    if (this.position !== sharedCount) {
      this.traverseTo(sharedCount);
      return;
    }
    for (const page of pages.slice(sharedCount)) {
      this.knownVisits = [...this.knownVisits.slice(0, this.position), visitOf(page)];
      this.position += 1;
      this.write('pushState');
    }
    this.updateStoredUrls(pages);
  };

  /**
   * Goes to the entry that lists this many pages. If a full history has dropped that entry, goes to
   * the nearest remaining one: counting steps could lead the user to the site that they came from.
   */
  private traverseTo(position: number): void {
    const candidates = this.entryKeys.slice(position, Math.max(position + 1, this.position));
    const existingKeys = ownEntries?.entries().map(({ key }) => key);
    const entry = candidates.find((key) => existingKeys?.includes(key));
    if (existingKeys && !entry) {
      this.position = position;
      this.write('replaceState');
      this.updateHistory();
      return;
    }
    const timer = setTimeout(this.endTraversal, TRAVERSAL_TIMEOUT_MS);
    this.traversalTimer = timer;
    // `finished` is rejected if the user presses back meanwhile and the browser goes to another
    // entry.
    const onEnd = () => this.traversalTimer === timer && this.endTraversal();
    if (entry) ownEntries?.traverseTo(entry).finished?.catch(onEnd);
    else history.go(position - this.position);
  }

  /** Updates the stored URL of a page that now shows something else, such as another symbol. */
  private updateStoredUrls(pages: readonly Page[]) {
    const visits = pages.map(visitOf);
    const storedVisits = this.knownVisits.slice(0, this.position);
    if (visits.every(({ place }, index) => isSameUrl(place, storedVisits[index]?.place))) return;
    this.knownVisits = [...visits, ...this.knownVisits.slice(this.position)];
    this.write('replaceState');
  }

  private write(method: 'pushState' | 'replaceState') {
    const pages = this.knownVisits
      .slice(0, this.position)
      .map(({ visit, place }) => ({ visit, address: pageUrlOf(place) }));
    try {
      const page = stackedPages()[this.position - 1];
      const entries = pages.map((_, index) => this.entryKeys[index] ?? '');
      history[method]({ pages, entries }, '', location.origin + (page ? pageUrlOf(page) : '/'));
      this.storeEntryKeys(entries);
    } catch (error) {
      log.warning(`Updating the browser history failed: ${describeError(error)}`);
    }
  }

  /**
   * The entry may no longer exist, as browsers limit their number. The current entry then
   * represents the top page.
   */
  private readonly endTraversal = () => {
    clearTimeout(this.traversalTimer);
    this.traversalTimer = undefined;
    this.knownVisits = stackedPages().map(visitOf);
    this.position = this.knownVisits.length;
    this.write('replaceState');
  };

  private storeEntryKeys(below: readonly string[]) {
    const currentKey = ownEntries?.currentEntry?.key ?? '';
    this.entryKeys = [...below, currentKey, ...this.entryKeys.slice(below.length + 1)];
  }

  private setCurrentEntry({ visits, keysBelow }: Entry) {
    this.position = visits.length;
    this.storeEntryKeys(keysBelow);
    const isKnown = visits.every(({ visit }, index) => visit === this.knownVisits[index]?.visit);
    if (!isKnown) this.knownVisits = visits;
  }

  private readonly onPopState = ({ state, hasUAVisualTransition }: PopStateEvent) => {
    const entry = readEntry(state);
    if (!entry) {
      // A link to a position within the page has created an entry of its own.
      this.write('replaceState');
      return;
    }
    this.setCurrentEntry(entry);
    if (this.traversalTimer !== undefined) {
      clearTimeout(this.traversalTimer);
      this.traversalTimer = undefined;
      this.updateHistory();
      return;
    }
    // The browser has already animated this step.
    const animated = !hasUAVisualTransition;
    const steps = entry.visits.length - stackedPages().length;
    if (steps === -1 || (steps < 0 && isBackIntercepted())) this.goBack(animated);
    else this.restorePages(animated);
  };

  private goBack(animated: boolean) {
    const outcome = pressBack({ animated });
    if (outcome === 'leave') history.back();
    // Until the timer ends, the browser itself leaves the app on the next back press.
    if (outcome === 'asked' || outcome === 'leave') {
      clearTimeout(this.exitTimer);
      this.exitTimer = setTimeout(this.updateHistory, SECOND_PRESS_MS);
    } else this.updateHistory();
  }

  /** Opens the pages that the current entry lists, as far as this is still possible. */
  private restorePages(animated: boolean) {
    const open = stackedPages();
    const pages: Page[] = [];
    for (const { visit, place } of this.knownVisits.slice(0, this.position)) {
      const page = open.find((other) => other.visit === visit) ?? restorePage(place, visit);
      if (page) pages.push(page);
      if (page?.visit !== visit) break;
    }
    changePages(pages.length ? pages : [createPage({ location: '/main' })], { animated });
  }
}

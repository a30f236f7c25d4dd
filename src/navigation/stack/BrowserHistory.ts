import { list, record, text } from '@/lib/read';
import { describeError, log } from '@/platform/log';
import { isBackIntercepted, pressBack, SECOND_PRESS_MS } from '../pressBack';
import { type Place, pageAddressOf, parsePageAddress } from './address';
import { createPage, type Page, restorePage } from './Page';
import { changePages, pageStack, stackedPages } from './pageStack';

/**
 * Page in the browser's history. The browser stores only its address, so other arguments are lost
 * in a reload.
 */
interface Visit {
  readonly visit: string;
  readonly place: Place;
}

const readState = record({
  pages: list(record({ visit: text, address: text })),
  entries: list(text),
});

interface Entry {
  readonly visits: readonly Visit[];
  /** Keys that the browser has given to the entries below this one. */
  readonly entries: readonly string[];
}

function readEntry(state: unknown): Entry | null {
  try {
    const { pages, entries } = readState(state);
    return {
      visits: pages.map(({ visit, address }) => ({ visit, place: parsePageAddress(address) })),
      entries,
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

const isSameAddress = (one: Place, other: Place | undefined) =>
  one === other || (other !== undefined && pageAddressOf(one) === pageAddressOf(other));

/**
 * Maximum time that the browser needs to go to another entry. With a shorter time, a late arrival
 * on a busy phone would be taken for a back press, and would close a page.
 */
const TRAVEL_MS = 5_000;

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
  private trail: readonly Visit[] = [];
  /** Number of pages that the current entry lists. */
  private position = 0;
  /**
   * Keys that the browser has given to the entries. The first one is the entry below the first
   * page, so the entry that lists two pages has index 2.
   */
  private entries: readonly string[] = [];
  /** Set while the browser is going to another entry, which happens asynchronously. */
  private travelling: ReturnType<typeof setTimeout> | undefined;
  /**
   * Timer that runs while a second back press on the first page would leave the app. Not reset when
   * it ends.
   */
  private waiting: ReturnType<typeof setTimeout> | undefined;

  /**
   * Returns the function that stops the synchronisation. `openAddress` returns the pages for an
   * address that the user has typed or followed.
   */
  start(openAddress: (address: string) => readonly Page[]): () => void {
    const entry = readEntry(history.state);
    history.scrollRestoration = 'manual';
    if (entry?.visits.length) {
      this.arriveAt(entry);
      this.reopen(false);
      // If the user has signed in meanwhile, another page is open than before the reload, so update
      // the entry.
      if (stackedPages().length === this.position) this.write('replaceState');
    } else {
      const address = location.pathname + location.search;
      this.write('replaceState');
      changePages(openAddress(address), { animated: false });
    }
    this.follow();
    const unsubscribe = pageStack.subscribe(this.follow);
    addEventListener('popstate', this.onPopState);
    return () => {
      unsubscribe();
      removeEventListener('popstate', this.onPopState);
      clearTimeout(this.travelling);
      clearTimeout(this.waiting);
    };
  }

  /**
   * Updates the history to the open pages: goes back to the last entry that still fits, then adds
   * entries for the pages after it.
   */
  private readonly follow = (): void => {
    if (this.travelling !== undefined) return;
    const pages = stackedPages();
    const parting = pages.findIndex((page, index) => page.visit !== this.trail[index]?.visit);
    const shared = parting === -1 ? pages.length : parting;
    if (this.position !== shared) {
      this.travelTo(shared);
      return;
    }
    for (const page of pages.slice(shared)) {
      this.trail = [...this.trail.slice(0, this.position), visitOf(page)];
      this.position += 1;
      this.write('pushState');
    }
    this.noteAddresses(pages);
  };

  /**
   * Goes to the entry that lists this many pages. If a full history has dropped that entry, goes to
   * the nearest remaining one: counting steps could lead the user to the site that they came from.
   */
  private travelTo(position: number): void {
    const way = this.entries.slice(position, Math.max(position + 1, this.position));
    const kept = ownEntries?.entries().map(({ key }) => key);
    const entry = way.find((key) => kept?.includes(key));
    if (kept && !entry) {
      this.position = position;
      this.write('replaceState');
      this.follow();
      return;
    }
    const travel = setTimeout(this.giveUpTravel, TRAVEL_MS);
    this.travelling = travel;
    // `finished` is rejected if the user presses back meanwhile and the browser goes to another
    // entry.
    const onEnd = () => this.travelling === travel && this.giveUpTravel();
    if (entry) ownEntries?.traverseTo(entry).finished?.catch(onEnd);
    else history.go(position - this.position);
  }

  /** Updates the stored address of a page that now shows something else, such as another symbol. */
  private noteAddresses(pages: readonly Page[]) {
    const visits = pages.map(visitOf);
    const known = this.trail.slice(0, this.position);
    if (visits.every(({ place }, index) => isSameAddress(place, known[index]?.place))) return;
    this.trail = [...visits, ...this.trail.slice(this.position)];
    this.write('replaceState');
  }

  private write(method: 'pushState' | 'replaceState') {
    const pages = this.trail
      .slice(0, this.position)
      .map(({ visit, place }) => ({ visit, address: pageAddressOf(place) }));
    try {
      const shown = stackedPages()[this.position - 1];
      const entries = pages.map((_, index) => this.entries[index] ?? '');
      history[method](
        { pages, entries },
        '',
        location.origin + (shown ? pageAddressOf(shown) : '/'),
      );
      this.noteEntry(entries);
    } catch (error) {
      log.warning(`Updating the browser history failed: ${describeError(error)}`);
    }
  }

  /**
   * The entry may no longer exist, as browsers limit their number. The current entry then
   * represents the top page.
   */
  private readonly giveUpTravel = () => {
    clearTimeout(this.travelling);
    this.travelling = undefined;
    this.trail = stackedPages().map(visitOf);
    this.position = this.trail.length;
    this.write('replaceState');
  };

  private noteEntry(below: readonly string[]) {
    const present = ownEntries?.currentEntry?.key ?? '';
    this.entries = [...below, present, ...this.entries.slice(below.length + 1)];
  }

  private arriveAt({ visits, entries }: Entry) {
    this.position = visits.length;
    this.noteEntry(entries);
    const isKnown = visits.every(({ visit }, index) => visit === this.trail[index]?.visit);
    if (!isKnown) this.trail = visits;
  }

  private readonly onPopState = ({ state, hasUAVisualTransition }: PopStateEvent) => {
    const entry = readEntry(state);
    if (!entry) {
      // A link to a position within the page has created an entry of its own.
      this.write('replaceState');
      return;
    }
    this.arriveAt(entry);
    if (this.travelling !== undefined) {
      clearTimeout(this.travelling);
      this.travelling = undefined;
      this.follow();
      return;
    }
    // The browser has already animated this step.
    const animated = !hasUAVisualTransition;
    const steps = entry.visits.length - stackedPages().length;
    if (steps === -1 || (steps < 0 && isBackIntercepted())) this.goBack(animated);
    else this.reopen(animated);
  };

  private goBack(animated: boolean) {
    const outcome = pressBack({ animated });
    if (outcome === 'leave') history.back();
    // Until the timer ends, the browser itself leaves the app on the next back press.
    if (outcome === 'asked' || outcome === 'leave') {
      clearTimeout(this.waiting);
      this.waiting = setTimeout(this.follow, SECOND_PRESS_MS);
    } else this.follow();
  }

  /** Opens the pages that the current entry lists, as far as this is still possible. */
  private reopen(animated: boolean) {
    const open = stackedPages();
    const pages: Page[] = [];
    for (const { visit, place } of this.trail.slice(0, this.position)) {
      const page = open.find((other) => other.visit === visit) ?? restorePage(place, visit);
      if (page) pages.push(page);
      if (page?.visit !== visit) break;
    }
    changePages(pages.length ? pages : [createPage({ location: '/main' })], { animated });
  }
}
